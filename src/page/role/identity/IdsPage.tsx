import { Image, View } from 'react-native'
import ring from '../../../assets/role/ring.png'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { UnlockedSuccessModal } from '../../../components/dialogs/UnlockedSuccessModal'
import { TextInputModal } from '../../../components/inputs/TextInputModal'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { AskCard } from '../../../components/roles/AskCard'
import { LongTextBox } from '../../../components/roles/LongTextBox'
import { ReplyOptions } from '../../../components/roles/ReplyOptions'
import { TitledPage } from '../../../components/TitledPage'
import { WWImage } from '../../../components/WWImage'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { localizeConfigText } from '../../../services/roles/replyConfigs'
import type { ShareChannel } from '../../../services/sharing/RoleShareService'
import type { RolePoster } from '../poster/RolePoster'
import { formNotice, GenderField, NameField } from './IdentityFields'
import { IdsVM } from './IdsVM'

/** Identity card for one role. After an unlock it also activates the role. */
export class IdsPage extends basePage<Screens['IdsPage']> {
  static override pageName = 'IdsPage'
  static override options = { eventTitle: '身份卡' }

  readonly #vm = this.attachStore(new IdsVM(this.props, this.handlerBack))

  _render() {
    const vm = this.#vm
    const { isUnlock } = vm
    return (
      <TitledPage
        title={t(isUnlock ? 'ids.title.unlock' : 'ids.title.default')}
        ground={{ userTopRightLightStyle: true }}
        dock={
          <MainButton
            testID="save"
            title={t(isUnlock ? 'ids.btn.start_chat' : 'roleCreate.btn.save_draft')}
            isBusy={vm.isSaving}
            onPress={() => background(vm.onSave(), 'save the identity card')}
          />
        }
        over={this.#overlays()}
      >
        {({ room }) => (
          <FormScroll room={room} contentContainerStyle={styles.content}>
            <View style={styles.face}>
              <Image source={ring} style={styles.ring} />
              <WWImage
                isRound
                transparentBackground
                source={{ uri: vm.avatarImageUrl }}
                style={styles.avatar}
              />
            </View>
            <View style={styles.tip}>
              <Image source={Res.icon.info2} style={styles.info} />
              <Text style={styles.tipText}>{t(isUnlock ? 'ids.tip.unlock' : 'ids.tip.default')}</Text>
            </View>
            {this.#card()}
            {isUnlock && vm.reply.isOffered && (
              <AskCard
                title={localizeConfigText(vm.reply.configs.title)}
                note={localizeConfigText(vm.reply.configs.description)}
              >
                <ReplyOptions
                  configs={vm.reply.configs}
                  replyType={vm.reply.replyType}
                  bracketTts={vm.reply.bracketTts}
                  onChoose={choice => background(vm.reply.choose(choice), 'save the reply mode')}
                />
              </AskCard>
            )}
          </FormScroll>
        )}
      </TitledPage>
    )
  }

  #card() {
    const { form, isUnlock, setWriting } = this.#vm
    return (
      <>
        <AskCard title={t('ids.field.nickname')}>
          <View style={!isUnlock && styles.name}>
            <NameField testID="nickname" form={form} placeholder={t('ids.input.nickname_placeholder')} />
          </View>
        </AskCard>
        <AskCard title={t('ids.field.gender')} note={t('ids.title.the_character_s_perception_of')}>
          <GenderField form={form} onChoose={form.onGenderChange} />
        </AskCard>
        <AskCard title={form.title} note={form.subtitle}>
          <LongTextBox
            testID="who-am-i"
            label={form.title}
            text={form.whoAmI}
            placeholder={t('ids.input.who_am_i_placeholder')}
            maxLength={form.whoAmIMaxLength}
            onPress={() => setWriting(true)}
          />
        </AskCard>
      </>
    )
  }

  #overlays() {
    const { form, poster, alert, isWriting, isUnlock, setWriting } = this.#vm
    const notice = formNotice(form)
    return (
      <>
        <ScreenAlertView alert={alert} />
        {isUnlock && poster.poster && (
          <UnlockedSuccessModal
            data={poster.poster}
            channels={channelsOf(poster)}
            onShare={channel => background(poster.share(channel), 'share the role')}
            onClose={poster.close}
            onNext={poster.close}
          />
        )}
        {!isWriting && notice}
        <TextInputModal
          visible={isWriting}
          value={form.whoAmI}
          placeholder={t('ids.input.who_am_i_placeholder')}
          maxLength={form.whoAmIMaxLength}
          overlay={isWriting && notice}
          onOverlayClose={form.onNoticeClose}
          onChangeText={form.onWhoAmIChange}
          onClose={() => setWriting(false)}
        />
      </>
    )
  }
}

/** Without a link nothing can be shared; in China the poster can still be saved. */
const channelsOf = ({ poster, channels }: RolePoster): ShareChannel[] => {
  if (poster?.shareUrl) return channels
  return MarketConfig.isChina ? ['save'] : []
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42) },
  face: { width: W(251), height: W(224), alignSelf: 'center', marginBottom: W(20) },
  ring: { width: W(251), height: W(224) },
  avatar: { position: 'absolute', left: W(45), top: W(32), width: W(160), height: W(160) },
  // Room for the hint, which comes with the name that the role knows: the fields below don't move then.
  name: { minHeight: W(20) + W(80) + W(12) + W(34) },
  tip: {
    marginBottom: W(24),
    paddingHorizontal: W(24),
    paddingVertical: W(20),
    flexDirection: 'row',
    gap: W(16),
    borderRadius: W(24),
    backgroundColor: alpha(Palette.accentText, 0.1),
  },
  info: { width: W(32), height: W(32), marginTop: 1, tintColor: Palette.accentText },
  tipText: { flex: 1, fontSize: W(24), lineHeight: W(34), color: Palette.textSoft },
}))
