import type { ReactNode } from 'react'
import { View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { FontFamily } from '../../look/FontFamily'
import { PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { safeArea } from '../../native/safeArea'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { Sheet } from './Sheet'

/** A white sheet, mounted as long as the caller renders it. */
export const ActionSheetRenderer = {
  /** Shows a button for each title and one to cancel, or the result of `renderContent`. */
  renderActionSheet: (
    titles: readonly string[] = [],
    onSelect?: (title: string) => void,
    onCancel?: () => void,
    renderContent?: () => ReactNode,
    /** False closes the sheet with its animation; the caller must go on rendering it meanwhile. */
    isVisible = true,
  ) => (
    <Sheet
      visible={isVisible}
      // Custom content may contain a list that scrolls by itself.
      scrollable={!renderContent}
      scaleContent
      backdropOpacity={0.6}
      surfaceStyle={styles.surface}
      onDismiss={onCancel}
    >
      <View style={{ paddingBottom: Math.max(safeArea.getInsets().bottom, W(10)) }}>
        {renderContent?.() ?? (
          <>
            {titles.map((title, index) => (
              <View key={index} style={styles.line}>
                <DebounceButton activeOpacity={0.6} style={styles.row} onPress={() => onSelect?.(title)}>
                  <Text style={styles.title}>{title}</Text>
                </DebounceButton>
              </View>
            ))}
            <DebounceButton activeOpacity={0.6} style={styles.cancel} onPress={() => onCancel?.()}>
              <Text style={[styles.title, styles.quiet]}>{t('common.title.cancel')}</Text>
            </DebounceButton>
          </>
        )}
      </View>
    </Sheet>
  ),
}

const LINE = '#EEEEEE'
const TITLE = '#333333'
const CANCEL_GROUND = '#F5F5F5'
const QUIET = '#666666'

const styles = responsiveStyles(() => ({
  surface: {
    borderTopLeftRadius: W(34),
    borderTopRightRadius: W(34),
    backgroundColor: Palette.paper,
  },
  line: { borderBottomWidth: PIXEL, borderBottomColor: LINE },
  row: { minHeight: W(100), padding: W(24), alignItems: 'center', justifyContent: 'center' },
  title: {
    fontFamily: FontFamily.PingFangSCRegular,
    fontSize: W(32),
    lineHeight: W(48),
    textAlign: 'center',
    color: TITLE,
  },
  cancel: {
    width: W(690),
    marginTop: W(24),
    paddingVertical: W(20),
    borderRadius: W(50),
    alignSelf: 'center',
    alignItems: 'center',
    backgroundColor: CANCEL_GROUND,
  },
  quiet: { color: QUIET },
}))
