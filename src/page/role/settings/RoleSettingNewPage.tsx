import { View } from 'react-native'
import badgeIcon from '../../../assets/role/badge.png'
import { ActionBar } from '../../../components/ActionBar'
import { Text } from '../../../components/basic/Text'
import { PillButton } from '../../../components/buttons/PillButton'
import { DelayedSpinner } from '../../../components/DelayedSpinner'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { TextInputModal } from '../../../components/inputs/TextInputModal'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { PageBackground } from '../../../components/PageBackground'
import { OutfitStrip } from '../../../components/roles/OutfitStrip'
import { SafeAreaLayout } from '../../../components/safeArea/SafeAreaLayout'
import { ActionSheetList } from '../../../components/sheets/ActionSheetList'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { BadgeSheets } from '../../badge/placing/BadgeSheets'
import { PartTitle } from '../detail/Glass'
import { formNotice } from '../identity/IdentityFields'
import { RoleHead } from './RoleHead'
import { RoleSettingNewVM } from './RoleSettingNewVM'
import {
  IdentityCard,
  LanguageCard,
  LoadingLine,
  ReplyCard,
  ResetCard,
  RetryLine,
  SHOWN_LINES,
  VoiceCorrectionCard,
} from './SettingCards'
import { WordsEditor } from './WordsEditor'

/** Settings of one role: identity card, replies, languages, misheard words and reset. */
export class RoleSettingNewPage extends basePage<Screens['RoleSettingNewPage']> {
  static override pageName = 'RoleSettingNewPage'
  static override options = { eventTitle: '角色设定' }

  readonly #vm = this.attachStore(new RoleSettingNewVM(this.props))

  _render() {
    const vm = this.#vm
    return (
      <PageBackground roleSetStyle style={styles.page}>
        <ActionBar menuNodes={MarketConfig.supportsHardwareDevice && this.#place()} />
        <SafeAreaLayout>
          {({ insets }) =>
            vm.role.isUnknown ? (
              <DelayedSpinner color={Palette.text} />
            ) : (
              <FormScroll
                testID="role-settings"
                room={W(60) + insets.bottom}
                contentContainerStyle={styles.content}
              >
                <RoleHead vm={vm} />
                <PartTitle title={t('roleSettingNew.section.outfits')} textStyle={styles.heading} />
                {this.#outfits()}
                <PartTitle title={t('roleSettingNew.section.dialogue')} textStyle={styles.heading} />
                <IdentityCard
                  identity={vm.identity}
                  state={vm.stateOf(vm.identity.draft.isLoaded)}
                  onRetry={this.#retry}
                />
                <ReplyCard reply={vm.reply} />
                <LanguageCard
                  languages={vm.languages}
                  isPending={vm.stateOf(vm.languages.supported !== undefined) === 'loading'}
                />
                <VoiceCorrectionCard
                  words={vm.words}
                  isPending={vm.stateOf(vm.words.draft.isLoaded) === 'loading'}
                  lines={SHOWN_LINES}
                />
                <ResetCard onPress={vm.onResetPress} />
              </FormScroll>
            )
          }
        </SafeAreaLayout>
        {this.#overlays()}
      </PageBackground>
    )
  }

  #retry = () => background(this.#vm.retry(), 'load the settings')

  #place() {
    return (
      <PillButton
        testID="put-into-tolvi"
        title={t('roleSettingNew.btn.put_into_tolvi')}
        leftIcon={badgeIcon}
        buttonStyle={styles.place}
        onPress={() => background(this.#vm.chooseDevice(), 'choose a device')}
      />
    )
  }

  #outfits() {
    const { outfits, isLoading, isFailed } = this.#vm.role
    if (outfits.length) return <OutfitStrip outfits={outfits} unnamed={t('roleSettingNew.outfit.unnamed')} />
    if (isLoading)
      return (
        <View style={styles.coming}>
          <LoadingLine />
        </View>
      )
    if (isFailed) return <RetryLine onPress={this.#retry} />
    return <Text style={styles.quiet}>{t('roleSettingNew.empty.outfits')}</Text>
  }

  #overlays() {
    const { identity, words, languages, alert, badges } = this.#vm
    const { form } = identity
    const isWriting = identity.isWriting || words.isWriting
    const notice = formNotice(form)
    return (
      <>
        <BadgeSheets
          badges={badges}
          title={t('roleSettingNew.device.select_title')}
          confirmBtnText={t('roleSettingNew.btn.put_into_tolvi')}
        />
        {languages.choosing && (
          <ActionSheetList
            data={languages.options.map(option => ({ ...option, title: option.label }))}
            onPress={({ value }) => background(languages.onLanguageOptionPress(value), 'save the language')}
            onClose={languages.onLanguageSheetClose}
          />
        )}
        <ScreenAlertView alert={alert} />
        {!isWriting && notice}
        <TextInputModal
          visible={identity.isWriting}
          value={form.whoAmI}
          placeholder={t('roleSettingNew.input.who_am_i_placeholder')}
          maxLength={form.whoAmIMaxLength}
          enforceMaxLength
          overlay={isWriting && notice}
          onOverlayClose={form.onNoticeClose}
          onChangeText={form.onWhoAmIChange}
          onRequestClose={identity.onRequestClose}
          onClose={() => identity.setWriting(false)}
        />
        <WordsEditor words={words} overlay={isWriting && notice} onOverlayClose={form.onNoticeClose} />
      </>
    )
  }
}

const GROUND = '#1B1834'

const styles = responsiveStyles(() => ({
  page: { backgroundColor: GROUND },
  content: { paddingHorizontal: W(42) },
  heading: { fontSize: W(32), lineHeight: W(46) },
  // As high as the outfits: the cards below stay where they are.
  coming: { height: W(220) },
  quiet: { fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
  place: { borderWidth: 0, backgroundColor: Palette.pane },
}))
