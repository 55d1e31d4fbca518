import { type ComponentRef, createRef } from 'react'
import { type ScrollView, View } from 'react-native'
import { AudioFocus } from '../../../components/AudioFocus'
import { MainButton } from '../../../components/buttons/MainButton'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { FormSection } from '../../../components/FormSection'
import { DarkField } from '../../../components/inputs/DarkField'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { ActionSheetList } from '../../../components/sheets/ActionSheetList'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { SoundPlayer } from '../../../native/media/SoundPlayer'
import { basePage } from '../../../navigation/basePage'
import { CloneMethodCard } from './CloneMethodCard'
import { VoiceCreateVM } from './VoiceCreateVM'
import { VoiceQualityPicker } from './VoiceQualityPicker'

/** Orders a new voice, cloned from a sample. */
export class VoiceCreatePage extends basePage {
  static override pageName = 'VoiceCreatePage'
  static override options = { eventTitle: '新建音色' }

  readonly #vm = this.retainStore(() => new VoiceCreateVM(this.handlerBack))

  readonly #scroll = createRef<ComponentRef<typeof ScrollView>>()
  #methodsAt = 0

  /** Scrolls until the text to read aloud and the recorder are both visible. */
  #showRecorder = () => this.#scroll.current?.scrollTo({ y: this.#methodsAt, animated: true })

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={t('common.empty.create_new_sound')}
        dock={
          <MainButton
            testID="voice-create"
            title={t('voiceCreate.text.create_sounds')}
            diamonds={vm.createDiamondCount || undefined}
            first="title"
            isDisabled={!vm.canCreate}
            onPress={() => void vm.onCreate()}
          />
        }
        over={this.#overlays()}
      >
        {({ room }) => (
          <>
            <FormScroll ref={this.#scroll} room={room} gap={20}>
              {this.#form()}
            </FormScroll>
            <AudioFocus isPlaying={vm.isPlaying} />
            {this.#player()}
          </>
        )}
      </TitledPage>
    )
  }

  #form() {
    const vm = this.#vm
    return (
      <>
        <VoiceQualityPicker
          qualityType={vm.qualityType}
          diamondCount={vm.price.value}
          onChange={vm.onQualityChange}
        />
        <View
          onLayout={({ nativeEvent: { layout } }) => {
            this.#methodsAt = layout.y
          }}
        >
          <CloneMethodCard vm={vm} onRecorder={this.#showRecorder} />
        </View>
        <FormSection title={t('voiceCreate.title.timbre_information')} contentStyle={styles.card}>
          <DarkField
            isRequired
            label={t('voiceCreate.text.sound_name')}
            placeholder={t('voiceCreate.placeholder.fill_in_the_name_of')}
            value={vm.name}
            onChangeText={vm.onNameChange}
          />
          <DarkField
            label={t('voiceCreate.text.sound_description')}
            placeholder={t('voiceCreate.placeholder.supplementary_sound_description')}
            value={vm.description}
            onChangeText={vm.onDescriptionChange}
          />
        </FormSection>
      </>
    )
  }

  /** Plays the sample, and determines its length. */
  #player() {
    const vm = this.#vm
    const { sample, playCount, isPlaying } = vm
    if (!sample) return null
    const { uri } = sample
    return (
      <SoundPlayer
        key={`${uri}:${playCount}`}
        source={uri}
        paused={!isPlaying}
        onLoad={duration => vm.onLoad(uri, duration)}
        onEnd={vm.onPlayEnd}
        onError={() => vm.onPlayFailed(uri)}
      />
    )
  }

  #overlays() {
    const vm = this.#vm
    const sources = [
      { title: t('voiceCreate.text.upload_audio_files'), onPress: vm.onFileAdd },
      { title: t('voiceCreate.title.upload_video_record_screen'), onPress: vm.onFileAddFromGallery },
      { title: t('common.title.cancel'), isApart: true, onPress: undefined },
    ]
    return (
      <>
        {vm.showSources && (
          <ActionSheetList
            data={sources}
            onPress={({ onPress }) => {
              vm.closeSources()
              void onPress?.()
            }}
            onClose={vm.closeSources}
          />
        )}
        <ScreenAlertView alert={vm.alert} />
      </>
    )
  }
}

const styles = responsiveStyles(() => ({
  card: { flexDirection: 'column', flexWrap: 'nowrap', paddingTop: W(32), rowGap: W(28) },
}))
