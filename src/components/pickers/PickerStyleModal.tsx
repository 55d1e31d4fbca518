import type { ReactNode } from 'react'
import { Image, View } from 'react-native'
import profile from '../../assets/common/icon_user.png'
import { t } from '../../i18n/KeyedI18n'
import { PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { RemoteImage } from '../basic/RemoteImage'
import { Text } from '../basic/Text'
import { type OptionPickerProps, OptionSheet, optionStyles, valueOrFirst } from './OptionSheet'

interface StyleOption {
  key: number | string
  value: { title: string; desc: string; chatExampleList?: readonly { user: string; assistant: string }[] }
}

interface PickerStyleModalProps extends OptionPickerProps<StyleOption> {
  /** The role's picture, shown beside its lines in the example. */
  avatar?: string
  /** Marks the current style whenever the sheet opens. */
  isUpdate?: boolean
  /** Fires for the option with which the user defines a style of their own. */
  onClickCustom?: (index: number, option: StyleOption) => void
}

const CUSTOM = -1

/** Picks how a role talks; shows an example of the marked style. */
export const PickerStyleModal = ({ avatar, isUpdate, onClickCustom, ...props }: PickerStyleModalProps) => (
  <OptionSheet
    {...props}
    title={t('pickerStyleModal.title.dialogue_style')}
    first={isUpdate ? valueOrFirst : undefined}
    listHeight={900}
    isCentered
    onOption={(option, index) => option.key === CUSTOM && onClickCustom?.(index, option)}
  >
    {({ value }, isMarked) => {
      const example = isMarked && value.chatExampleList?.[0]
      return (
        <>
          <Text style={optionStyles.name}>{value.title}</Text>
          <Text style={optionStyles.text}>{value.desc}</Text>
          {example && (
            <View style={styles.example}>
              <Text style={styles.title}>{t('pickerStyleModal.title.conversation_style_example')}</Text>
              <Said
                words={example.user}
                picture={<Image source={profile} style={[styles.picture, styles.user]} />}
                isUser
              />
              <Said
                words={example.assistant}
                picture={<RemoteImage source={{ uri: avatar }} style={styles.picture} />}
              />
            </View>
          )}
        </>
      )
    }}
  </OptionSheet>
)

const Said = ({ words, picture, isUser }: { words: string; picture: ReactNode; isUser?: boolean }) => (
  <View style={[styles.said, isUser && styles.right]}>
    {picture}
    <Text style={[styles.words, isUser && styles.own]}>{words}</Text>
  </View>
)

const BUBBLE = '#F4F4F8'

const styles = responsiveStyles(() => ({
  example: {
    marginTop: W(24),
    paddingTop: W(24),
    borderTopWidth: PIXEL,
    borderColor: Palette.paperLine,
    rowGap: W(16),
  },
  title: { fontSize: W(24), lineHeight: W(36), color: Palette.inkQuiet },
  said: { flexDirection: 'row', columnGap: W(16) },
  right: { flexDirection: 'row-reverse' },
  picture: { width: W(56), height: W(56), borderRadius: W(28), backgroundColor: Palette.paperLine },
  user: { backgroundColor: Palette.accent },
  words: {
    flexShrink: 1,
    paddingVertical: W(10),
    paddingHorizontal: W(20),
    borderRadius: W(20),
    fontSize: W(26),
    lineHeight: W(38),
    color: Palette.ink,
    backgroundColor: BUBBLE,
  },
  own: { textAlign: 'right', backgroundColor: Palette.accentPale },
}))
