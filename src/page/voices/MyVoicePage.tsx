import { MainButton } from '../../components/buttons/MainButton'
import { ScreenAlertView } from '../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../components/EmptyView'
import { PagedRows } from '../../components/lists/PagedRows'
import { TextTabs } from '../../components/lists/TextTabs'
import { OnlySound } from '../../components/OnlySound'
import { TitledPage } from '../../components/TitledPage'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { SoundPlayer } from '../../native/media/SoundPlayer'
import { basePage } from '../../navigation/basePage'
import { MyVoiceVM, TABS } from './MyVoiceVM'
import { VoiceListItem } from './VoiceListItem'

/** Lists the user's own voices, to play, delete and create them. */
export class MyVoicePage extends basePage {
  static override pageName = 'MyVoicePage'
  static override options = { eventTitle: '我的音色' }

  readonly #vm = this.runs(new MyVoiceVM())

  override hardwareBackPress() {
    return this.#vm.marking.leave()
  }

  _render() {
    const vm = this.#vm
    const { shown, marking, playedVoice, isPlaying } = vm
    return (
      <TitledPage
        title={t('chat.short_drama.label.my_voice')}
        action={
          shown.rows.length || marking.isOn
            ? t(`myVoice.text.${marking.isOn ? 'exit_management' : 'management'}`)
            : undefined
        }
        onAction={marking.toggle}
        dock={this.#button()}
        over={<ScreenAlertView alert={vm.alert} />}
      >
        {({ room }) => (
          <>
            <TextTabs
              isEven
              tabs={TABS.map(tab => ({ ...tab, title: FitStr(tab.title) }))}
              selected={vm.status}
              onTab={vm.onTab}
            />
            <PagedRows
              // Each tab starts at the top.
              key={vm.status}
              list={shown}
              extraData={[marking.isOn, marking.rows, playedVoice, isPlaying]}
              room={room}
              renderRow={voice => (
                <VoiceListItem
                  data={voice}
                  isEdit={marking.isOn}
                  selected={marking.has(voice)}
                  isPlaying={isPlaying && playedVoice?.id === voice.id}
                  onPress={() => marking.mark(voice)}
                  onPlayPress={() => vm.onListen(voice)}
                />
              )}
              empty={<EmptyView type="works" factor={0.35} />}
            />
            <OnlySound isPlaying={isPlaying} />
            {!!playedVoice?.demoAudio && (
              <SoundPlayer
                key={playedVoice.id}
                source={playedVoice.demoAudio}
                paused={!isPlaying}
                onEnd={vm.onPlayEnd}
                onError={vm.onPlayEnd}
              />
            )}
          </>
        )}
      </TitledPage>
    )
  }

  #button() {
    const { marking, onDel, onCreate } = this.#vm
    return marking.isOn ? (
      <MainButton
        isDanger
        testID="voices-delete"
        title={t('myVoice.title.delete_selected_sound')}
        isDisabled={!marking.rows.length}
        onPress={onDel}
      />
    ) : (
      <MainButton testID="voices-create" title={t('common.empty.create_new_sound')} onPress={onCreate} />
    )
  }
}
