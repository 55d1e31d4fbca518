import { type ComponentRef, useRef } from 'react'
import { ActivityIndicator, Image, type ScrollView, View } from 'react-native'
import clock from '../../../assets/chat/icon_clock.png'
import waveform from '../../../assets/chat/icon_waveform.png'
import arrow from '../../../assets/common/arrow.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { NO_FIGURE } from '../../../components/lists/noFigure'
import { useRetryOnReconnect } from '../../../components/useRetryOnReconnect'
import { PickerSoundModal } from '../../../components/voices/PickerSoundModal'
import { background } from '../../../core/background'
import { nameOr } from '../../../core/nameOr'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { Wallet } from '../../../services/diamonds/Wallet'
import { toastUnlessLoaded } from '../../../services/Toast'
import type { Creations } from '../Creations'
import { ROUNDS_A_MINUTE } from '../dramaOrder'
import { ChoiceLabel, CreationSheet, OrderButton } from './CreationSheet'
import { DeleteBar, LiftedPhoto, PhotoStrip } from './PhotoStrip'
import { usePhotoDrag } from './usePhotoDrag'

interface Props {
  creations: Creations
}

/** Orders a film of some minutes, made from the conversation with the role. */
export const ShortDramaSheet = observer(function ShortDramaSheet({ creations }: Props) {
  const { shortDrama, studio } = creations
  const drag = usePhotoDrag(photoId => background(studio.onDeleteUserPhoto(photoId), 'delete a portrait'))
  const scroll = useRef<ComponentRef<typeof ScrollView>>(null)
  const isBusy = shortDrama.shortDramaSubmitting
  const isKnown = shortDrama.shortDramaRoundCount !== null && !shortDrama.shortDramaPrecheckError
  const isUserSeen = shortDrama.shortDramaPerspective === 'standard'
  const hasEnoughRounds =
    (shortDrama.shortDramaRoundCount ?? 0) >= ROUNDS_A_MINUTE * shortDrama.shortDramaDuration
  const order = async () => {
    if (await shortDrama.onGenerateShortDrama()) shortDrama.onShortDramaGenerateSuccess()
    // Shows what is missing: on small screens voice and portraits are out of sight.
    else if (
      hasEnoughRounds &&
      isUserSeen &&
      !(shortDrama.voices.shortDramaVoice && studio.selectedUserPhotoId)
    )
      scroll.current?.scrollToEnd()
  }
  return (
    <>
      <CreationSheet
        testID="ShortDramaSheet"
        isVisible={shortDrama.showShortDramaModal}
        title={t('chat.short_drama.title')}
        isBusy={isBusy}
        scroll={scroll}
        isStill={drag.lifted !== undefined}
        over={<DeleteBar drag={drag} />}
        overlay={<LiftedPhoto drag={drag} />}
        order={
          <OrderButton
            price={creations.prices.shortDramaPrices[shortDrama.shortDramaDuration]}
            isBusy={isBusy}
            isDisabled={!isKnown || shortDrama.shortDramaPrecheckLoading}
            balance={t('chat.short_drama.diamond_balance', {
              values: { diamondBalance: Wallet.balance ?? NO_FIGURE },
            })}
            onPress={() => background(order(), 'order a drama')}
          />
        }
        onClose={shortDrama.closeShortDramaModal}
      >
        <Lengths creations={creations} />
        <ChoiceLabel>{t('chat.short_drama.label.aspect_ratio')}</ChoiceLabel>
        <Pills
          name="orientation"
          label={t('chat.short_drama.label.aspect_ratio')}
          isBusy={isBusy}
          chosen={shortDrama.shortDramaOrientation}
          options={[
            { value: 'landscape', title: t('chat.short_drama.option.landscape') },
            { value: 'portrait', title: t('chat.short_drama.option.portrait') },
          ]}
          onChoose={shortDrama.setShortDramaOrientation}
        />
        <ChoiceLabel>{FitStr('生成视角')}</ChoiceLabel>
        <Text style={[styles.note, styles.above]}>
          {FitStr(
            isUserSeen
              ? '视频以玩家第三人称视角生成，玩家出镜，并发声'
              : '视频以玩家第一人称视角生成，玩家不出镜，不发声',
          )}
        </Text>
        <Pills
          name="perspective"
          label={FitStr('生成视角')}
          isBusy={isBusy}
          chosen={shortDrama.shortDramaPerspective}
          options={[
            { value: 'user_pov', title: FitStr('第一人称') },
            { value: 'standard', title: FitStr('第三人称') },
          ]}
          onChoose={shortDrama.setShortDramaPerspective}
        />
        {isUserSeen && (
          <>
            <ChoiceLabel>{t('chat.short_drama.label.my_voice')}</ChoiceLabel>
            <VoiceRow creations={creations} />
            <ChoiceLabel>{t('chat.short_drama.label.my_image')}</ChoiceLabel>
            <PhotoStrip creations={creations} drag={drag} isBusy={isBusy} />
          </>
        )}
      </CreationSheet>
      {shortDrama.showShortDramaVoicePicker && (
        <PickerSoundModal
          list={shortDrama.voices.shortDramaSoundList}
          cloneVoiceList={shortDrama.voices.shortDramaCloneVoiceList}
          ttsValue={shortDrama.voices.shortDramaVoice?.ttsValue}
          onChange={shortDrama.setShortDramaVoice}
          onClose={shortDrama.closeShortDramaVoicePicker}
          onRefreshCloneVoice={() => background(shortDrama.voices.loadShortDramaVoices(), 'load the voices')}
          onCreateCloneVoice={shortDrama.onManageShortDramaVoices}
        />
      )}
    </>
  )
})

/** Choice of the length; longer dramas need a longer conversation. */
const Lengths = observer(function Lengths({ creations }: Props) {
  const { shortDrama } = creations
  const rounds = shortDrama.shortDramaRoundCount
  const isFailed = shortDrama.shortDramaPrecheckError
  const isLoading = shortDrama.shortDramaPrecheckLoading || (rounds === null && !isFailed)
  const lengths = shortDrama.pricedLengths
  const canBe = (minutes: number) => !isLoading && !isFailed && (rounds ?? 0) >= minutes * ROUNDS_A_MINUTE
  const longest = lengths.findLast(canBe) ?? 0
  const next = lengths.find(minutes => minutes > longest)
  // Nobody has pressed anything, and the sheet says itself that something is missing.
  useRetryOnReconnect(isFailed, () => shortDrama.retryShortDramaPrecheck(toastUnlessLoaded(true)))
  return (
    <>
      <ChoiceLabel>{t('chat.short_drama.label.duration')}</ChoiceLabel>
      {isLoading && (
        <View style={styles.row}>
          <ActivityIndicator size="small" color={Palette.text} />
          <Text style={styles.note}>{t('common.text.loading')}</Text>
        </View>
      )}
      {isFailed && (
        <View style={styles.row}>
          <Text style={styles.warning}>{t('networkSetting.toast.error_please_try_again')}</Text>
          <DebounceButton
            testID="drama-retry"
            activeOpacity={0.8}
            style={styles.pill}
            onPress={() => shortDrama.retryShortDramaPrecheck()}
          >
            <Text style={styles.pillText}>{t('chat.text.retry')}</Text>
          </DebounceButton>
        </View>
      )}
      {!isLoading && !isFailed && next !== undefined && (
        <View style={[styles.row, styles.hint]}>
          <Image source={clock} style={[styles.icon, !longest && styles.alarmed]} />
          <Text style={longest ? styles.note : styles.warning}>
            {longest
              ? t('chat.text.your_chat_history_supports_dramas', {
                  values: { minutes: longest, nextMinutes: next },
                })
              : t('chat.toast.insufficient_rounds_drama', {
                  values: { rounds: next * ROUNDS_A_MINUTE, minutes: next },
                })}
          </Text>
        </View>
      )}
      <Pills
        name="minutes"
        label={t('chat.short_drama.label.duration')}
        isBusy={shortDrama.shortDramaSubmitting}
        chosen={canBe(shortDrama.shortDramaDuration) ? shortDrama.shortDramaDuration : undefined}
        options={lengths.map(minutes => ({
          value: minutes,
          title: t('chat.short_drama.option.minutes', { values: { minutes } }),
          isLocked: !canBe(minutes),
        }))}
        onChoose={shortDrama.setShortDramaDuration}
      />
      {!lengths.length && !isLoading && !isFailed && (
        <Text style={styles.note}>
          {FitStr(creations.prices.generateDiamondCostLoading ? '价格加载中' : '暂无可选时长')}
        </Text>
      )}
    </>
  )
})

const VoiceRow = observer(function VoiceRow({ creations }: Props) {
  const { shortDrama } = creations
  const { voices } = shortDrama
  const voice = voices.shortDramaVoice
  // Usually one is suggested: that of the last drama, or one of the user's gender.
  const isMissing = !voice && !shortDrama.shortDramaPrecheckLoading && !voices.isLoading
  const name = voice
    ? nameOr(voice.title, t('myVoice.title.not_named_yet'))
    : isMissing && t('chat.short_drama.voice.placeholder')
  const action = FitStr(isMissing ? '选择' : '更换')
  return (
    <DebounceButton
      testID="drama-voice"
      accessibilityLabel={`${name || t('chat.short_drama.label.my_voice')} ${action}`}
      activeOpacity={0.8}
      disabled={shortDrama.shortDramaSubmitting}
      style={styles.voice}
      onPress={shortDrama.onChooseShortDramaVoice}
    >
      <Image source={waveform} style={styles.icon} />
      <Text numberOfLines={1} style={[styles.voiceName, !voice && styles.muted]}>
        {name}
      </Text>
      <Text style={styles.note}>{action}</Text>
      <Image source={arrow} style={styles.icon} />
    </DebounceButton>
  )
})

interface PillsProps<Value> {
  name: string
  /** Name of the choice for screen readers. */
  label: string
  options: readonly { value: Value; title: string; isLocked?: boolean }[]
  chosen: Value | undefined
  isBusy: boolean
  onChoose(value: Value): void
}

const Pills = <Value extends string | number>({
  name,
  label,
  options,
  chosen,
  isBusy,
  onChoose,
}: PillsProps<Value>) => (
  <View role="radiogroup" accessibilityLabel={label} style={styles.row}>
    {options.map(({ value, title, isLocked = false }) => (
      <DebounceButton
        key={value}
        testID={`${name}-${value}`}
        accessibilityRole="radio"
        accessibilityLabel={title}
        aria-checked={value === chosen}
        activeOpacity={0.8}
        disabled={isLocked || isBusy}
        style={[styles.pill, value === chosen && styles.chosen, isLocked && styles.locked]}
        onPress={() => onChoose(value)}
      >
        <Text style={styles.pillText}>{title}</Text>
      </DebounceButton>
    ))}
  </View>
)

const WARNING = '#FFB36B'

const styles = responsiveStyles(() => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: W(16), marginBottom: W(12) },
  hint: { flexWrap: 'nowrap' },
  note: { flexShrink: 1, fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  above: { marginBottom: W(16) },
  warning: { flexShrink: 1, fontSize: W(24), lineHeight: W(34), color: WARNING },
  icon: { width: W(32), height: W(32), tintColor: Palette.textQuiet },
  alarmed: { tintColor: WARNING },
  pill: {
    minHeight: W(72),
    paddingHorizontal: W(32),
    borderRadius: W(36),
    justifyContent: 'center',
    backgroundColor: Palette.field,
  },
  chosen: { backgroundColor: Palette.accent },
  locked: { opacity: 0.4 },
  pillText: { fontSize: W(26), lineHeight: W(36), color: Palette.text },
  voice: {
    height: W(96),
    paddingHorizontal: W(24),
    borderRadius: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(12),
    backgroundColor: Palette.well,
  },
  voiceName: { flex: 1, fontSize: W(28), lineHeight: W(40), color: Palette.text },
  muted: { color: Palette.textQuiet },
}))
