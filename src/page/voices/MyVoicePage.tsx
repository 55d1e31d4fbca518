import { AudioFocus } from '../../components/AudioFocus'
import { MainButton } from '../../components/buttons/MainButton'
import { ScreenAlertView } from '../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../components/EmptyView'
import { PagedRows } from '../../components/lists/PagedRows'
import { TextTabs } from '../../components/lists/TextTabs'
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

  readonly #vm = this.attachStore(new MyVoiceVM())

  override hardwareBackPress() {
    return this.#vm.rowSelection.leave()
  }

  _render() {
    const vm = this.#vm
    const { shown, rowSelection, playedVoice, isPlaying } = vm
    return (
      <TitledPage
        title={t('chat.short_drama.label.my_voice')}
        action={
          shown.rows.length || rowSelection.isOn
            ? t(`myVoice.text.${rowSelection.isOn ? 'exit_management' : 'management'}`)
            : undefined
        }
        onAction={rowSelection.toggle}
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
              extraData={[rowSelection.isOn, rowSelection.rows, playedVoice, isPlaying]}
              room={room}
              renderRow={voice => (
                <VoiceListItem
                  data={voice}
                  isEdit={rowSelection.isOn}
                  selected={rowSelection.has(voice)}
                  isPlaying={isPlaying && playedVoice?.id === voice.id}
                  onPress={() => rowSelection.toggleRow(voice)}
                  onPlayPress={() => vm.onListen(voice)}
                />
              )}
              empty={<EmptyView type="works" factor={0.35} />}
            />
            <AudioFocus isPlaying={isPlaying} />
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
    const { rowSelection, selected, onDel, onCreate } = this.#vm
    return rowSelection.isOn ? (
      <MainButton
        isDanger
        testID="voices-delete"
        title={t('myVoice.title.delete_selected_sound')}
        isDisabled={!selected.length}
        onPress={onDel}
      />
    ) : (
      <MainButton testID="voices-create" title={t('common.empty.create_new_sound')} onPress={onCreate} />
    )
  }
}
