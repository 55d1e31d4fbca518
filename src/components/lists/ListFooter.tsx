import type { ReactNode } from 'react'
import { ActivityIndicator, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { overScene } from '../../look/overScene'
import { Palette } from '../../look/Palette'
import type { ListInPages } from '../../services/lists/PagedList'
import { toastError } from '../../services/Toast'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'

interface ListFooterProps {
  list: Pick<ListInPages<unknown>, 'hasMore' | 'pause' | 'loading' | 'loadMore'>
  /** Replaces the text that says there are no more rows. */
  end?: ReactNode
}

/**
 * Shows below the last row whether the next page is loading, can be requested, or doesn't exist. Its height is
 * constant.
 */
export const ListFooter = observer(function ListFooter({ list, end }: ListFooterProps) {
  const { hasMore, pause, loading, loadMore } = list
  // During a refresh it isn't known yet whether there are more rows.
  if (!hasMore && !loading)
    return (
      <View style={styles.footer}>
        <Text numberOfLines={2} style={styles.words}>
          {end ?? t('square.list.footer.no_more')}
        </Text>
      </View>
    )
  if (pause)
    return (
      <DebounceButton
        testID="list-more"
        activeOpacity={0.7}
        style={styles.footer}
        onPress={() => void loadMore(toastError)}
      >
        <Text numberOfLines={1} style={[styles.words, styles.action]}>
          {FitStr(pause === 'failed' ? '重试' : '加载更多')}
        </Text>
      </DebounceButton>
    )
  // A refresh has its own spinner above the list.
  return (
    <View style={styles.footer}>
      {loading === 'more' && <ActivityIndicator size="small" color={Palette.text} />}
    </View>
  )
})

const styles = responsiveStyles(() => ({
  footer: { height: W(98), alignItems: 'center', justifyContent: 'center' },
  words: {
    fontSize: W(24),
    lineHeight: W(34),
    textAlign: 'center',
    color: Palette.textQuiet,
    // The chat's history lies over a scene.
    ...overScene(),
  },
  action: { fontSize: W(28), color: Palette.accentText },
}))
