import { ActivityIndicator, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { PillButton } from '../../../components/buttons/PillButton'
import { SegmentedSwitch } from '../../../components/buttons/SegmentedSwitch'
import { DarkChoice } from '../../../components/inputs/DarkField'
import { AskCard, AskField } from '../../../components/roles/AskCard'
import { LongTextBox } from '../../../components/roles/LongTextBox'
import { ReplyOptions } from '../../../components/roles/ReplyOptions'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { localizeConfigText } from '../../../services/roles/replyConfigs'
import { GENDERS } from '../identity/IdentityCardForm'
import { NameField } from '../identity/IdentityFields'
import type { DialogueLanguages } from './DialogueLanguages'
import type { IdentitySettings } from './IdentitySettings'
import type { ReplySettings } from './ReplySettings'
import { newTexts, type SettingTexts } from './settingTexts'
import type { VoiceCorrection } from './VoiceCorrection'

/** Lines of a long text on its card; a press opens the whole text. */
export const SHOWN_LINES = 4

interface IdentityCardProps {
  identity: IdentitySettings
  /** After a failure the fields are empty, though the server may have a card. */
  state: 'loading' | 'failed' | 'loaded'
  onRetry: () => void
}

export const IdentityCard = observer(function IdentityCard({ identity, state, onRetry }: IdentityCardProps) {
  const { form } = identity
  return (
    <AskCard isPending={state === 'loading'}>
      {state === 'loading' && (
        <ActivityIndicator
          accessibilityLabel={t('common.text.loading')}
          size="small"
          color={Palette.text}
          style={styles.corner}
        />
      )}
      {state === 'failed' && <RetryLine onPress={onRetry} />}
      <AskField title={t('roleSettingNew.field.my_name')} note={t('roleSettingNew.field.my_name_sub')}>
        <NameField
          testID="my-name"
          isQuiet
          tooLong="roleSettingNew.warning.name_exceed"
          form={form}
          placeholder={t('roleSettingNew.input.my_name_placeholder')}
          onBlur={identity.onIdentityBlur}
        />
      </AskField>
      <AskField title={t('roleSettingNew.field.my_gender')} note={t('roleSettingNew.field.my_gender_sub')}>
        <SegmentedSwitch
          data={GENDERS.map(({ name }) => FitStr(name))}
          selIndex={form.genderIndex}
          style={styles.genders}
          onPress={({ index }) => identity.onGenderPress(index)}
        />
      </AskField>
      <AskField title={form.title} note={t('roleSettingNew.field.who_am_i_sub')}>
        <LongTextBox
          testID="who-am-i"
          label={form.title}
          text={form.whoAmI}
          placeholder={t('roleSettingNew.input.who_am_i_placeholder')}
          maxLength={form.whoAmIMaxLength}
          lines={SHOWN_LINES}
          onPress={() => identity.setWriting(true)}
        />
      </AskField>
    </AskCard>
  )
})

export function LoadingLine() {
  return (
    <View style={styles.loading}>
      <ActivityIndicator size="small" color={Palette.text} />
      <Text style={styles.loadingText}>{t('common.text.loading')}</Text>
    </View>
  )
}

export function RetryLine({ onPress }: { onPress: () => void }) {
  return (
    <Text role="button" testID="retry" style={styles.retry} onPress={() => onPress()}>
      {FitStr('加载失败，请重试')}
    </Text>
  )
}

interface ReplyCardProps {
  reply: ReplySettings
  title?: string
}

export const ReplyCard = observer(function ReplyCard({
  reply,
  title = t('roleSettingNew.field.reply'),
}: ReplyCardProps) {
  if (!reply.isOffered) return null
  return (
    <AskCard title={title} note={localizeConfigText(reply.configs.description)}>
      <ReplyOptions
        configs={reply.configs}
        replyType={reply.replyType}
        bracketTts={reply.bracketTts}
        onChoose={choice => background(reply.choose(choice), 'save the reply mode')}
      />
    </AskCard>
  )
})

interface LanguageCardProps {
  languages: DialogueLanguages
  /** The languages of the role's voice are still being loaded. */
  isPending: boolean
}

export const LanguageCard = observer(function LanguageCard({ languages, isPending }: LanguageCardProps) {
  if (!languages.isOffered) return null
  const { isSaving, voiceHint } = languages
  const placeholder = t('accountInfo.identity.unselected')
  return (
    <AskCard
      title={t('roleSettingNew.field.dialogue_lang')}
      note={t('roleSettingNew.field.dialogue_lang_desc')}
    >
      <Inert isInert={isSaving}>
        <DarkChoice
          testID="text-language"
          label={t('roleSettingNew.field.dialogue_text_lang')}
          value={languages.textLabel}
          placeholder={placeholder}
          style={styles.choice}
          onPress={() => languages.onLanguagePress('text')}
        />
      </Inert>
      <Text style={styles.note}>{t('roleSettingNew.field.dialogue_text_lang_sub')}</Text>
      <Inert isInert={isSaving || voiceHint !== ''}>
        <DarkChoice
          testID="voice-language"
          label={t('roleSettingNew.field.dialogue_voice_lang')}
          value={languages.voiceLabel}
          placeholder={placeholder}
          style={styles.choice}
          onPress={() => languages.onLanguagePress('voice')}
        />
      </Inert>
      {!!voiceHint && !isPending && <Text style={[styles.note, styles.care]}>{voiceHint}</Text>}
      {languages.isVoiceReplaced && (
        <Text style={styles.note}>{t('roleSettingNew.toast.voice_changed')}</Text>
      )}
    </AskCard>
  )
})

const Inert = ({ isInert, children }: { isInert: boolean; children: React.ReactNode }) => (
  <View aria-disabled={isInert} pointerEvents={isInert ? 'none' : undefined} style={isInert && styles.inert}>
    {children}
  </View>
)

interface VoiceCorrectionCardProps {
  words: VoiceCorrection
  texts?: SettingTexts
  isPending?: boolean
  /** Maximum number of words shown, one a line; all by default. */
  lines?: number
}

export const VoiceCorrectionCard = observer(function VoiceCorrectionCard({
  words,
  texts = newTexts,
  isPending,
  lines,
}: VoiceCorrectionCardProps) {
  const title = t(texts.words)
  const hint = t(texts.wordsHint)
  return (
    <AskCard isPending={isPending} title={title} note={words.text ? hint : undefined}>
      <LongTextBox
        testID="voice-correction"
        label={title}
        text={words.text}
        placeholder={hint}
        maxLength={words.maxLength}
        lines={lines}
        onPress={() => words.setWriting(true)}
      />
    </AskCard>
  )
})

export function ResetCard({ onPress, texts = newTexts }: { onPress: () => void; texts?: SettingTexts }) {
  return (
    <AskCard
      title={t(texts.reset)}
      note={t(texts.resetNote)}
      side={
        <PillButton
          testID="reset"
          title={t(texts.resetNow)}
          buttonStyle={styles.resetButton}
          onPress={onPress}
        />
      }
    />
  )
}

const CARE = '#FFB067'

const styles = responsiveStyles(() => ({
  choice: { marginTop: W(28) },
  note: { marginTop: W(12), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  care: { color: CARE },
  inert: { opacity: 0.5 },
  genders: { width: '100%', marginTop: W(20) },
  // Beside the first title, where no language has words: the fields don't move when it disappears.
  corner: { position: 'absolute', right: W(32), top: W(44), height: W(40) },
  loading: { flexDirection: 'row', alignItems: 'center', gap: W(16) },
  loadingText: { fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
  // Tall enough to be tapped.
  retry: { paddingVertical: W(24), fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
  resetButton: { borderWidth: 0, paddingHorizontal: W(32), backgroundColor: Palette.pane },
}))
