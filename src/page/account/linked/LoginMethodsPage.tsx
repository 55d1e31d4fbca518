import { ActivityIndicator, ScrollView, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { PillButton } from '../../../components/buttons/PillButton'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { listContent } from '../../../components/lists/listContent'
import { SectionHeading } from '../../../components/lists/SectionHeading'
import { LoginIcon } from '../../../components/login/LoginIcon'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { Provider } from '../../../services/signIn/providerSignIn'
import { LoginMethodsVM } from './LoginMethodsVM'

const NAMES = { google: 'Google', apple: 'Apple', facebook: 'Facebook' }

/** Global market only: the account's e-mail address and its linked Google and Apple accounts. */
export class LoginMethodsPage extends basePage {
  static override pageName = 'LoginMethodsPage'

  readonly #vm = this.attachStore(new LoginMethodsVM())

  _render() {
    const { email, loading, providers, emailChanged } = this.#vm
    return (
      <TitledPage title={t('loginMethods.title.account_sign_in')}>
        {() => (
          <ScrollView contentContainerStyle={listContent()}>
            <ListCard>
              <ListRow title={t('loginMethods.btn.sign_in_email')} note={email || '-'}>
                {loading && email === undefined && <ActivityIndicator color={Palette.text} />}
                <PillButton
                  title={t('loginModal.btn.change_email')}
                  debounce={0}
                  buttonStyle={styles.change}
                  onPress={() => Router.gotoPage('EmailAccountPage', { onChanged: emailChanged })}
                />
              </ListRow>
            </ListCard>
            <View style={styles.accounts}>
              <SectionHeading title={t('loginMethods.text.connected_accounts')} />
              <ListCard>{providers.map(this.#row)}</ListCard>
            </View>
            <Text style={styles.note}>{t('loginMethods.text.your_email_is_always_available')}</Text>
          </ScrollView>
        )}
      </TitledPage>
    )
  }

  #row = (provider: Provider) => {
    const { loading, authorizing, connected, connect } = this.#vm
    const isLinked = connected[provider] === true
    const isUnknown = connected[provider] === undefined
    return (
      <ListRow
        key={provider}
        testID={`login-method-${provider}`}
        title={NAMES[provider]}
        iconNode={
          <LoginIcon
            name={provider}
            size={22}
            color={provider === 'facebook' ? FACEBOOK_BLUE : Palette.text}
          />
        }
        value={
          isUnknown ? undefined : t(isLinked ? 'loginMethods.btn.connected' : 'loginMethods.btn.connect')
        }
        isArrowless={isLinked}
        isDisabled={(loading && isUnknown) || authorizing}
        onPress={isLinked ? undefined : () => background(connect(provider), 'link an account')}
      />
    )
  }
}

const FACEBOOK_BLUE = '#1877F2'

const styles = responsiveStyles(() => ({
  change: {
    height: W(65),
    borderRadius: W(33),
    borderWidth: 0,
    backgroundColor: Palette.pane,
  },
  accounts: { marginTop: W(20) },
  note: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
}))
