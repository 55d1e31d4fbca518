import type { ReactNode } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { responsiveStyles } from '../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import { Text } from '../basic/Text'

interface ListFooterProps {
  isLoading: boolean
  hasMore: boolean
  /** In place of the words. */
  end?: ReactNode
}

/** Below the last row: more is coming, or that was all. */
export function ListFooter({ isLoading, hasMore, end }: ListFooterProps) {
  useLayoutScaleWidth()
  return (
    <View style={styles.footer}>
      {isLoading && <ActivityIndicator size="small" color={Palette.text} />}
      {!hasMore && (end ?? <Text style={styles.end}>{t('square.list.footer.no_more')}</Text>)}
    </View>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    footer: { minHeight: W(98), paddingVertical: W(32), alignItems: 'center' },
    end: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  }),
)
