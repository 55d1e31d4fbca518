import type { ReactNode } from 'react'
import { TextInputModal } from '../../../components/inputs/TextInputModal'
import { t } from '../../../i18n/KeyedI18n'
import { observer } from '../../../look/observer'
import { newTexts, type SettingTexts } from './settingTexts'
import type { VoiceCorrection } from './VoiceCorrection'

interface WordsEditorProps {
  words: VoiceCorrection
  texts?: SettingTexts
  onRequestClose?: () => Promise<boolean>
  /** Drawn over the editor. While it is there, closing the editor calls `onOverlayClose` instead. */
  overlay?: ReactNode
  onOverlayClose?: () => void
}

/** Full-screen editor for misheard words. */
export const WordsEditor = observer(function WordsEditor({
  words,
  texts = newTexts,
  onRequestClose = words.onRequestClose,
  ...overlay
}: WordsEditorProps) {
  return (
    <TextInputModal
      {...overlay}
      visible={words.isWriting}
      value={words.text}
      placeholder={t(texts.wordsHint)}
      maxLength={words.maxLength}
      enforceMaxLength
      onChangeText={words.onVoiceCorrectionChange}
      onRequestClose={onRequestClose}
      onClose={() => words.setWriting(false)}
    />
  )
})
