import { useRef } from 'react'
import { ActivityIndicator, Image, ScrollView, View } from 'react-native'
import remove from '../../assets/share/share_delete.png'
import save from '../../assets/share/share_download.png'
import others from '../../assets/share/share_more.png'
import qq from '../../assets/share/share_qq.png'
import redo from '../../assets/share/share_redo.png'
import wechat from '../../assets/share/share_wechat.png'
import moments from '../../assets/share/share_wechat_group.png'
import { MarketConfig } from '../../config/MarketConfig'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { BaseActionSheet } from '../sheets/BaseActionSheet'
import { SheetHandle } from '../sheets/SheetHandle'

const ACTIONS = {
  wechatFriend: { icon: wechat, title: 'roleDetail.share.wechat' },
  wechatMoment: { icon: moments, title: 'chat.sidebar.btn.moment' },
  qqFriend: { icon: qq, title: 'roleDetail.share.qq' },
  save: { icon: save, title: 'roleCreate.btn.save_draft' },
  system: { icon: others, title: 'common.text.others' },
  redo: { icon: redo, title: 'home.list.menu.redo' },
  delete: { icon: remove, title: 'home.list.menu.delete' },
} as const
export type ShareAction = keyof typeof ACTIONS

const ONLY_IN_CHINA: readonly ShareAction[] = ['wechatFriend', 'wechatMoment', 'qqFriend']

interface ShareActionSheetProps {
  /** In the order shown; actions that the market doesn't support are left out. */
  actions: readonly ShareAction[]
  /** Disables "redo" while the item is being generated again. */
  isRedoing?: boolean
  /** Fires after the sheet has closed. */
  onPress(action: ShareAction): void
  /** Fires after the sheet has closed without a choice. */
  onCancel(): void
}

/** A sheet with the actions for a picture or video. The owner removes it after either callback. */
export function ShareActionSheet({ actions, isRedoing = false, onPress, onCancel }: ShareActionSheetProps) {
  const sheet = useRef<BaseModalHandle>(null)
  const cancel = () => sheet.current?.hide(onCancel)
  const offered = actions.filter(action => !MarketConfig.isGlobal || !ONLY_IN_CHINA.includes(action))
  return (
    <BaseActionSheet ref={sheet} safeArea scrollable testID="ShareActionSheet" onBackdropPress={cancel}>
      <SheetHandle />
      <Text role="heading" style={styles.heading}>
        {t('shareActionSheet.title.share')}
      </Text>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
        {offered.map(action => {
          const { icon, title } = ACTIONS[action]
          const isBusy = action === 'redo' && isRedoing
          return (
            <DebounceButton
              key={action}
              testID={`share-${action}`}
              activeOpacity={0.7}
              disabled={isBusy}
              style={[styles.action, isBusy && styles.busy]}
              onPress={() => sheet.current?.hide(() => onPress(action))}
            >
              <Image source={icon} style={[styles.icon, isBusy && styles.covered]} />
              {isBusy && (
                <View style={[styles.icon, styles.spinner]}>
                  <ActivityIndicator color={Palette.text} />
                </View>
              )}
              <Text numberOfLines={1} style={styles.title}>
                {t(isBusy ? 'home.list.menu.redoing' : title)}
              </Text>
            </DebounceButton>
          )
        })}
      </ScrollView>
      <DebounceButton testID="cancel" activeOpacity={0.7} style={styles.cancel} onPress={cancel}>
        <Text style={styles.cancelText}>{t('common.title.cancel')}</Text>
      </DebounceButton>
    </BaseActionSheet>
  )
}

const styles = responsiveStyles(() => ({
  heading: {
    marginTop: W(8),
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '700',
    textAlign: 'center',
    color: Palette.text,
  },
  row: {
    flexGrow: 1,
    justifyContent: 'center',
    paddingHorizontal: W(26),
    paddingVertical: W(32),
    gap: W(8),
  },
  action: { width: W(132), alignItems: 'center' },
  busy: { opacity: 0.5 },
  icon: { width: W(96), height: W(96) },
  covered: { opacity: 0 },
  spinner: { position: 'absolute', top: 0, justifyContent: 'center' },
  title: { marginTop: W(12), fontSize: W(24), lineHeight: W(34), color: Palette.textSoft },
  cancel: {
    height: W(90),
    marginHorizontal: W(42),
    marginBottom: W(24),
    borderRadius: W(45),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(Palette.light, 0.1),
  },
  cancelText: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
}))
