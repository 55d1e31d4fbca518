import { type ReactNode, useRef } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { DiamondIcon } from '../../../components/DiamondIcon'
import { BaseActionSheet } from '../../../components/sheets/BaseActionSheet'
import { SheetHandle } from '../../../components/sheets/SheetHandle'
import { t } from '../../../i18n/KeyedI18n'
import { borderWidth, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { responsiveStyles } from '../../../look/responsiveStyles'
import type { BaseModalHandle } from '../../../navigation/BaseModal'
import type { DrawingKind } from '../../../services/outfits/drawings'

interface DrawingChoiceSheetProps {
  kind: DrawingKind
  /** Of a drawing, however it is made. */
  diamonds: number
  /** Offered where there is something to be seen. */
  onPreview?: () => void
  onGenerate(): void
  onUpload(): void
  onClose(): void
}

/** How a drawing is to be made. What was chosen runs once, when the sheet has left. */
export function DrawingChoiceSheet({
  kind,
  diamonds,
  onPreview,
  onGenerate,
  onUpload,
  onClose,
}: DrawingChoiceSheetProps) {
  const sheet = useRef<BaseModalHandle>(null)
  const isClosing = useRef(false)
  const leave = (then?: () => void) => () => {
    if (isClosing.current) return
    isClosing.current = true
    sheet.current?.hide(() => {
      onClose()
      then?.()
    })
  }
  const isDialogue = kind === 'dialogue'
  return (
    <BaseActionSheet ref={sheet} safeArea scrollable testID="DrawingChoiceSheet" onBackdropPress={leave()}>
      <SheetHandle />
      {onPreview && (
        <Choice
          testID="choice-preview"
          title={t('costumeCreate.title.preview_outfit')}
          note={t('costumeCreate.text.check_the_character_s_pose')}
          onPress={leave(onPreview)}
        />
      )}
      <Choice
        testID="choice-generate"
        title={t('costumeCreate.title.ai_generated')}
        diamonds={diamonds}
        note={isDialogue ? t('costumeCreate.text.use_a_reference_image_to') : undefined}
        onPress={leave(onGenerate)}
      />
      <Choice
        testID="choice-upload"
        title={t(isDialogue ? 'costumeCreate.title.upload_image' : 'costumeCreate.text.upload_pictures_9_16')}
        diamonds={diamonds}
        onPress={leave(onUpload)}
      >
        {isDialogue && (
          <View style={styles.wishes}>
            <Text style={[styles.note, styles.wish]}>{t('costumeCreate.text.for_best_results_use_an')}</Text>
            <Text style={[styles.note, styles.wish]}>{t('costumeCreate.text.1_a_1_1_aspect')}</Text>
            <Text style={[styles.note, styles.wish]}>
              {t('costumeCreate.text.2_a_clean_simple_background')}
            </Text>
          </View>
        )}
      </Choice>
      <Choice isLast title={t('common.title.cancel')} onPress={leave()} />
    </BaseActionSheet>
  )
}

interface ChoiceProps {
  title: string
  diamonds?: number
  note?: string
  isLast?: boolean
  onPress(): void
  children?: ReactNode
  testID?: string
}

const Choice = ({ title, diamonds = 0, note, isLast = false, onPress, children, testID }: ChoiceProps) => (
  <DebounceButton
    testID={testID}
    activeOpacity={0.6}
    style={[styles.choice, !isLast && styles.line]}
    onPress={onPress}
  >
    <View style={styles.head}>
      <Text style={styles.title}>{title}</Text>
      {diamonds > 0 && (
        <>
          <DiamondIcon />
          <Text style={styles.title}>{diamonds}</Text>
        </>
      )}
    </View>
    {!!note && <Text style={styles.note}>{note}</Text>}
    {children}
  </DebounceButton>
)

const WISH = '#FFB36B'

const styles = responsiveStyles(() =>
  StyleSheet.create({
    choice: {
      minHeight: W(112),
      paddingVertical: W(24),
      paddingHorizontal: W(48),
      alignItems: 'center',
      justifyContent: 'center',
    },
    line: { borderBottomWidth: borderWidth, borderBottomColor: alpha(Palette.light, 0.08) },
    head: { flexDirection: 'row', alignItems: 'center', columnGap: W(8) },
    title: { fontSize: W(32), lineHeight: W(46), textAlign: 'center', color: Palette.text },
    note: {
      marginTop: W(4),
      fontSize: W(24),
      lineHeight: W(34),
      textAlign: 'center',
      color: alpha(Palette.text, 0.7),
    },
    wishes: { marginTop: W(8) },
    wish: { color: WISH },
  }),
)
