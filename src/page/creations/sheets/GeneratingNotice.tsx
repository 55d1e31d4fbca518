import { useEffect, useState } from 'react'
import { Image } from 'react-native'
import picture from '../../../assets/chat/generating.png'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { Scope } from '../../../core/Scope'
import { type TextKey, t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { EXIT } from '../../../navigation/Presence'
import type { Creations } from '../Creations'
import { CreationSheet } from './CreationSheet'

const WORDS: Record<Creations['momentGeneratingType'], TextKey> = {
  selfie: 'chat.text.your_character_s_selfie_is',
  groupPhoto: 'chat.text.your_photo_together_is_being',
  shortDrama: 'chat.text.your_video_is_being_generated',
}

/** Delays the notice until the sheet of the order has moved out. */
function useTurn(isWanted: boolean) {
  const [isDue, setDue] = useState(false)
  useEffect(() => {
    if (!isWanted) return
    const waiting = new Scope()
    waiting.after(EXIT, () => setDue(true))
    return () => {
      waiting.end()
      setDue(false)
    }
  }, [isWanted])
  return isWanted && isDue
}

/** Tells that an order was accepted and the user can go on chatting. */
export const GeneratingNotice = observer(function GeneratingNotice({ creations }: { creations: Creations }) {
  const { showMomentGeneratingModal, momentGeneratingType } = creations
  const isVisible = useTurn(showMomentGeneratingModal)
  const close = creations.closeMomentGeneratingModal
  return (
    <CreationSheet
      testID="GeneratingNotice"
      isVisible={isVisible}
      title={t('chat.title.record_this_moment')}
      onClose={close}
    >
      <Image source={picture} style={styles.picture} />
      <Text style={styles.title}>{t('chat.text.bringing_this_moment_to_life')}</Text>
      <Text style={styles.words}>
        {t(WORDS[momentGeneratingType])}
        {'\n'}
        {t('chat.text.you_can_keep_chatting_it')}
      </Text>
      <MainButton testID="generating-ok" title={t('common.btn.ok_2')} onPress={close} />
    </CreationSheet>
  )
})

const styles = responsiveStyles(() => ({
  picture: { width: W(300), height: W(260), alignSelf: 'center' },
  title: {
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '600',
    textAlign: 'center',
    color: Palette.text,
  },
  words: {
    marginTop: W(12),
    marginBottom: W(40),
    fontSize: W(26),
    lineHeight: W(38),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
}))
