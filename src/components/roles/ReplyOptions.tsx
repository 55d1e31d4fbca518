import { Image, View } from 'react-native'
import marked from '../../assets/common/sel44.png'
import unmarked from '../../assets/common/unsel44.png'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import {
  localizeConfigText,
  type ReplyConfigs,
  type ReplyOption,
  ReplyTypes,
  resolveBracketTtsConfig,
  sortReplyOptions,
} from '../../services/roles/replyConfigs'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'

interface ReplyOptionsProps {
  configs: ReplyConfigs
  replyType: number
  bracketTts: number
  onChoose(choice: { replyType?: number; bracketTts?: number }): void
}

/** Selects whether a role describes its actions in brackets and, if so, whether it reads them aloud. */
export function ReplyOptions({ configs, replyType, bracketTts, onChoose }: ReplyOptionsProps) {
  const bracket = resolveBracketTtsConfig(configs)
  const options = sortReplyOptions(configs.options).map(option => ({
    ...option,
    title: localizeConfigText(option.title),
    description: localizeConfigText(option.description),
  }))
  return (
    <>
      <View role="radiogroup" style={styles.options}>
        {options.map(option => (
          <Option
            key={option.type}
            name={`reply-${option.type}`}
            option={option}
            isChosen={option.type === replyType}
            onPress={() => onChoose({ replyType: option.type })}
          />
        ))}
      </View>
      {replyType === ReplyTypes.INCLUDE && (
        <>
          <Text style={styles.title}>{bracket.title}</Text>
          <Text style={styles.description}>{bracket.description}</Text>
          <View role="radiogroup" style={styles.options}>
            {bracket.options.map(option => (
              <Option
                key={option.type}
                name={`bracket-${option.type}`}
                option={option}
                isChosen={option.type === bracketTts}
                onPress={() => onChoose({ bracketTts: option.type })}
              />
            ))}
          </View>
        </>
      )}
    </>
  )
}

interface OptionProps {
  name: string
  option: ReplyOption
  isChosen: boolean
  onPress(): void
}

function Option({ name, option: { title, description }, isChosen, onPress }: OptionProps) {
  return (
    <DebounceButton
      testID={name}
      accessibilityRole="radio"
      accessibilityLabel={[title, description].filter(Boolean).join(', ')}
      aria-checked={isChosen}
      activeOpacity={0.7}
      style={[styles.option, isChosen && styles.chosen]}
      onPress={() => onPress()}
    >
      <View style={styles.words}>
        <Text style={styles.name}>{title}</Text>
        <Text style={styles.description}>{description}</Text>
      </View>
      <Image source={isChosen ? marked : unmarked} style={styles.mark} />
    </DebounceButton>
  )
}

const CHOSEN_GROUND = '#3B396B'

const styles = responsiveStyles(() => ({
  options: { marginTop: W(20), gap: W(16) },
  title: { marginTop: W(36), fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  option: {
    padding: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(20),
    borderRadius: W(20),
    borderWidth: 1.5,
    borderColor: 'transparent',
    backgroundColor: Palette.field,
  },
  chosen: { borderColor: Palette.chosen, backgroundColor: CHOSEN_GROUND },
  words: { flex: 1 },
  name: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  description: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  mark: { width: W(40), height: W(40) },
}))
