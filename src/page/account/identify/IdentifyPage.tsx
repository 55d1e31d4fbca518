import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { DarkField } from '../../../components/inputs/DarkField'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { LoadFailed } from '../../../components/LoadFailed'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { IdentifyVM } from './IdentifyVM'

/** Real-name verification: in China some features are for adults only. */
export class IdentifyPage extends basePage {
  static override pageName = 'IdentifyPage'
  static override options = { eventTitle: '身份认证' }

  readonly #vm = this.retainStore(() => new IdentifyVM(this.handlerBack))

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={t('identitySelect.alert.realname_title')}
        dock={
          !vm.record.isFailed &&
          !vm.isCertified && (
            <MainButton
              testID="id-submit"
              title={t('identify.title.submit_certification')}
              isDisabled={!vm.isSubmitEnable}
              isBusy={vm.isSubmitting}
              onPress={() => background(vm.onSave(), 'prove who the user is')}
            />
          )
        }
        over={<ScreenAlertView alert={vm.alert} />}
      >
        {({ insets, room }) =>
          vm.record.isFailed ? (
            // Without the record, a user who is already verified would fill in the form again.
            <LoadFailed factor={0.5} onRetry={() => void vm.record.ensureLoaded()} />
          ) : (
            <FormScroll room={room || W(40) + insets.bottom} contentContainerStyle={styles.content}>
              <Text style={styles.notice}>{t('identify.text.the_real_name_authentication_information')}</Text>
              <View style={styles.form}>
                <DarkField
                  editable={false}
                  label={t('identify.text.document_type')}
                  value={t('identify.text.resident_id_card')}
                />
                <DarkField
                  testID="id-name"
                  editable={!vm.isCertified}
                  label={t('identify.text.real_name')}
                  placeholder={t('identify.placeholder.please_fill_in_your_real')}
                  value={vm.idName}
                  onChangeText={vm.onIdNameChange}
                  onBlur={vm.onIdNameSubmit}
                />
                <DarkField
                  testID="id-number"
                  editable={!vm.isCertified}
                  label={t('identify.text.id_number')}
                  placeholder={t('identify.placeholder.please_fill_in_the_id')}
                  autoCapitalize="characters"
                  value={vm.idNumber}
                  onChangeText={vm.onIdNumberChange}
                  onBlur={vm.onIdNumberSubmit}
                />
              </View>
            </FormScroll>
          )
        }
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingTop: W(24), paddingHorizontal: W(42) },
  notice: {
    padding: W(32),
    borderRadius: W(24),
    fontSize: W(24),
    lineHeight: W(38),
    color: Palette.textSoft,
    backgroundColor: Palette.glass,
  },
  form: {
    marginTop: W(24),
    padding: W(32),
    gap: W(32),
    borderRadius: W(40),
    backgroundColor: Palette.card,
  },
}))
