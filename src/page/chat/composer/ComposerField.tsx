import { useState } from 'react'
import { Animated, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { clamp } from '../../../core/clamp'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { safeArea } from '../../../native/safeArea'
import { NativeChatTextInput } from '../../../native/views/NativeChatTextInput'
import {
  ChatInputBarStyles,
  getInputFieldPaddingTop,
  getInputLineHeight,
  getInputMargin,
  getInputToolbarHeight,
  getMaxInputHeight,
  getMinInputHeight,
  getPhotoAttachmentHeight,
} from './ChatInputBarStyles'
import type { ChatInputBarVM } from './ChatInputBarVM'
import { ComposerToolbar } from './ComposerToolbar'
import { ModerationRing } from './ModerationRing'
import { PhotoAttachment } from './PhotoAttachment'
import { useGlide } from './useGlide'

interface ComposerFieldProps {
  bar: ChatInputBarVM
  /** Height of what is below the input box, in points. */
  lift: number
}

/** The input box: photo, text and toolbar. It grows with the text, or fills the screen. */
export const ComposerField = observer(function ComposerField({ bar, lift }: ComposerFieldProps) {
  const { photoTurn, sendEntry } = bar.chat
  const { selectedChatPhoto: photo } = photoTurn
  const { textHeight, fieldText } = bar
  const photoHeight = photo ? getPhotoAttachmentHeight() : 0
  const compact =
    photoHeight +
    clamp(textHeight + getMinInputHeight() - getInputLineHeight(), getMinInputHeight(), getMaxInputHeight())
  const full = bar.measures.height - safeArea.getInsets().top - getInputMargin() - lift
  const height = bar.isFull ? full : compact
  const fieldHeight = Math.max(
    getInputLineHeight(),
    height - photoHeight - getInputFieldPaddingTop() - getInputToolbarHeight(),
  )
  const isTall = compact > getMinInputHeight()
  // Only the first value counts. No keyboard if the composer opens with a panel.
  const [autoFocus] = useState(() => !bar.panel)
  return (
    <Animated.View
      style={[
        styles.box,
        isTall && styles.tall,
        bar.isFull && styles.full,
        { height: useGlide(height, false) },
      ]}
    >
      {photo && (
        <View style={bar.isFull && styles.flush}>
          <PhotoAttachment
            photo={photo}
            loading={photoTurn.chatPhotoUploading}
            failed={photoTurn.chatPhotoFailed}
            onRetry={photoTurn.retryChatPhoto}
            onRemove={photoTurn.clearChatPhoto}
          />
        </View>
      )}
      <View style={[styles.text, bar.isFull && styles.fullText]}>
        {!fieldText && (
          <View aria-hidden style={styles.hint}>
            <Text numberOfLines={2} style={styles.hintText}>
              {t('chat.input.placeholder')}
            </Text>
          </View>
        )}
        <NativeChatTextInput
          ref={bar.setField}
          testID="chat-input"
          style={[ChatInputBarStyles.text, styles.field, (isTall || bar.isFull) && styles.fromTop]}
          value={fieldText}
          accessibilityLabel={t('chat.input.placeholder')}
          selectionColor={Palette.accentLight}
          autoFocus={autoFocus}
          scrollEnabled={bar.isFull || textHeight > fieldHeight}
          returnSends={!bar.isFull}
          sendLabel={t('chat.input.key.send')}
          newLineLabel={t('chat.input.key.newline')}
          onChangeText={bar.typed}
          onContentHeight={bar.setTextHeight}
          onSubmit={bar.submit}
          onFocus={bar.focused}
          onTouchStart={bar.touched}
        />
        {sendEntry.isCheckingContentModeration && !sendEntry.isSendingSuggestion && fieldText !== '' && (
          <ModerationRing text={fieldText} />
        )}
      </View>
      <View style={bar.isFull && styles.flush}>
        <ComposerToolbar bar={bar} />
      </View>
    </Animated.View>
  )
})

const styles = responsiveStyles(() => ({
  box: { borderRadius: W(36), backgroundColor: Palette.card, overflow: 'hidden' },
  tall: { borderRadius: W(48) },
  full: { borderRadius: 0, backgroundColor: 'transparent' },
  text: { flex: 1, marginTop: getInputFieldPaddingTop(), marginHorizontal: W(16) },
  fullText: { marginHorizontal: 0 },
  /** Aligned with the text. */
  flush: { marginHorizontal: -W(16) },
  field: { flex: 1 },
  /** Taps on the hint focus the field. */
  hint: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  /** Two lines of the hint fit beside one line of text, so that the box doesn't resize with the first letter. */
  hintText: { fontSize: W(26), lineHeight: W(36), color: alpha(Palette.text, 0.55) },
  fromTop: { textAlignVertical: 'top' },
}))
