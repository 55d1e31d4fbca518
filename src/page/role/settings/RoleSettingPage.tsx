import { ScrollView } from 'react-native'
import { DelayedSpinner } from '../../../components/DelayedSpinner'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { localizeConfigText } from '../../../services/roles/replyConfigs'
import { RoleSettingVM } from './RoleSettingVM'
import { ReplyCard, ResetCard, VoiceCorrectionCard } from './SettingCards'
import { WordsEditor } from './WordsEditor'

/** Older settings page, opened by old links only. */
export class RoleSettingPage extends basePage<Screens['RoleSettingPage']> {
  static override pageName = 'RoleSettingPage'
  static override options = { eventTitle: '角色设置' }

  readonly #vm = this.attachStore(new RoleSettingVM(this.props.roleId))

  #openCard = () => {
    const { roleId, characterNo, isByLink } = this.props
    Router.gotoPage('IdsPage', { roleId, characterNo, isByLink })
  }

  _render() {
    const { alert, texts, isPageLoading, reply, words, onRequestCloseWords, onResetPress } = this.#vm
    return (
      <TitledPage
        title={t('roleSetting.title.character_settings')}
        over={
          <>
            <ScreenAlertView alert={alert} />
            <WordsEditor words={words} texts={texts} onRequestClose={onRequestCloseWords} />
          </>
        }
      >
        {({ insets }) =>
          isPageLoading ? (
            <DelayedSpinner color={Palette.text} />
          ) : (
            <ScrollView
              showsVerticalScrollIndicator={false}
              contentContainerStyle={[styles.content, { paddingBottom: W(60) + insets.bottom }]}
            >
              <ListCard style={styles.card}>
                <ListRow
                  testID="my-id-card"
                  title={t('roleSetting.text.my_id_card')}
                  note={t('roleSetting.text.you_can_fill_in_what')}
                  onPress={this.#openCard}
                />
              </ListCard>
              <ReplyCard reply={reply} title={localizeConfigText(reply.configs.title)} />
              <VoiceCorrectionCard words={words} texts={texts} />
              <ResetCard texts={texts} onPress={onResetPress} />
            </ScrollView>
          )
        }
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42), paddingTop: W(20) },
  card: { marginBottom: W(24) },
}))
