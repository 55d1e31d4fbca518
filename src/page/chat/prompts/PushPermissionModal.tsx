import { Image, ImageBackground, StyleSheet, useWindowDimensions, View } from 'react-native'
import arrow from '../../../assets/chat/push_arrow.png'
import card from '../../../assets/chat/push_box_bg.png'
import glow from '../../../assets/chat/push_icon_bg.png'
import button from '../../../assets/chat/push_open.png'
import cross from '../../../assets/common/modal_close.png'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { useDialog } from '../../../components/dialogs/useDialog'
import { GradientText } from '../../../components/GradientText'
import { WWImage } from '../../../components/WWImage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { safeArea } from '../../../native/safeArea'
import { BaseModal } from '../../../navigation/BaseModal'
import type { ChatVM } from '../ChatVM'

/** Design units. On a low screen the card's empty lower part is moved off it. */
const CARD = { width: 750, height: 983 }
const LOW_HEIGHT = 1083
const UNDER_THE_EDGE = 230
/** Number of Latin letters above which the title, which has only one line, gets a smaller font. */
const LONG_TITLE = 24
/** Chinese, Japanese and Korean letters: each is as wide as two Latin ones. */
const WIDE = /[\u3040-\u9fff\uac00-\ud7af]/g

/** The role asks the user to allow notifications, in its own words if it has any. */
export const PushPermissionModal = observer(function PushPermissionModal({ chat }: { chat: ChatVM }) {
  const { showPushPermissionModal, pushAskTitle, pushAskContent } = chat.prompts.push
  const { currentRole } = chat.model
  const { onClosePushPermissionModal, onConfirmPushPermissionModal } = chat.prompts.push
  const window = useWindowDimensions()
  const { modal, hideThen } = useDialog()
  // Pictures of gifts are shown first.
  if (!showPushPermissionModal || chat.login.imageAlertUrl || chat.badges.imageAlertUrl) return null

  const { left, right, top } = safeArea.getInsets()
  // In landscape, and in half of an upright screen.
  const isLow = window.width > window.height || window.height - top < W(LOW_HEIGHT)
  const scale = isLow
    ? Math.min(W(750) / 750, (window.width - left - right) / CARD.width, (window.height - top) / LOW_HEIGHT)
    : W(750) / 750
  const u = (units: number) => units * scale
  const close = hideThen(onClosePushPermissionModal)
  const confirm = hideThen(() => background(onConfirmPushPermissionModal(), 'ask for notifications'))
  const title = pushAskTitle || t('pushPermissionModal.title.click_allow_for_me')
  const text = pushAskContent || t('pushPermissionModal.text.this_way_i_can_take')
  const titleSize = u(title.replace(WIDE, '$&$&').length > LONG_TITLE ? 36 : 48)
  const line = { fontSize: u(28), lineHeight: u(40) }
  return (
    <BaseModal ref={modal} animation="slide" backdropColor={alpha(Palette.dark, 0.63)} onBackPress={close}>
      <Announcement announceOnMount text={`${title}, ${text}`} />
      <View role="dialog" testID="push-permission" style={styles.screen}>
        <View style={[styles.sheet, { marginBottom: isLow ? -u(UNDER_THE_EDGE) : 0 }]}>
          <Image
            source={glow}
            style={{ position: 'absolute', top: -u(280), width: u(CARD.width), height: u(420) }}
          />
          <ImageBackground
            source={card}
            style={{ width: u(CARD.width), height: u(CARD.height), paddingTop: u(220), alignItems: 'center' }}
          >
            <GradientText
              text={title}
              active
              numberOfLines={1}
              colors={[Palette.pink, Palette.sky]}
              start={LEFT}
              end={RIGHT}
              style={{ maxWidth: u(640) }}
              textStyle={{ fontSize: titleSize, lineHeight: u(68), fontWeight: 'bold', textAlign: 'center' }}
            />
            <Image source={arrow} style={{ marginTop: u(14), width: u(36), height: u(18) }} />
            <View
              style={[styles.box, { width: u(520), height: u(163), borderRadius: u(32), padding: u(28) }]}
            >
              <Text numberOfLines={2} style={[styles.text, line]}>
                {text}
              </Text>
            </View>
            <DebounceButton
              testID="push-allow"
              accessibilityLabel={t('pushPermissionModal.text.enable_push_notifications')}
              onPress={confirm}
            >
              <ImageBackground
                source={button}
                style={[styles.centred, { marginTop: u(48), width: u(518), height: u(88) }]}
              >
                <Text
                  numberOfLines={1}
                  adjustsFontSizeToFit
                  style={[styles.allow, { maxWidth: u(460), fontSize: u(32) }]}
                >
                  {t('pushPermissionModal.text.enable_push_notifications')}
                </Text>
              </ImageBackground>
            </DebounceButton>
            <DebounceButton testID="push-later" style={{ padding: u(24) }} onPress={close}>
              <Text style={[styles.later, line]}>
                {t('pushPermissionModal.btn.not_needed_at_the_moment')}
              </Text>
            </DebounceButton>
          </ImageBackground>
          <WWImage
            transparentBackground
            imageType="noHolder"
            source={{ uri: currentRole?.visualClothingUrl || currentRole?.avatarImageUrl }}
            resizeMode="contain"
            style={{ position: 'absolute', top: -u(180), width: u(326), height: u(326) }}
          />
          <DebounceButton
            accessibilityLabel={t('pushPermissionModal.btn.not_needed_at_the_moment')}
            style={{ position: 'absolute', top: u(96), right: u(40) }}
            onPress={close}
          >
            <Image source={cross} style={{ width: u(40), height: u(40) }} />
          </DebounceButton>
        </View>
      </View>
    </BaseModal>
  )
})

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'flex-end' },
  sheet: { alignItems: 'center' },
  centred: { alignItems: 'center', justifyContent: 'center' },
  box: { alignItems: 'center', justifyContent: 'center', backgroundColor: alpha(Palette.light, 0.12) },
  text: { color: Palette.text, textAlign: 'center' },
  allow: { color: Palette.text, fontWeight: '600' },
  later: { color: Palette.textQuiet },
})
