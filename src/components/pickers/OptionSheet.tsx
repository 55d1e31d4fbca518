import { type ComponentRef, type ReactNode, useEffect, useRef, useState } from 'react'
import { Image, ScrollView, View } from 'react-native'
import markedIcon from '../../assets/common/sel44.png'
import unmarkedIcon from '../../assets/common/unsel44.png'
import { Scope } from '../../core/Scope'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { RemoteImage } from '../basic/RemoteImage'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { Button } from '../buttons/Button'
import { BottomSheetModal } from '../sheets/BottomSheetModal'
import { WhitePanel } from '../sheets/WhitePanel'

interface Option {
  key: number | string
}

/** Props common to all single-choice pickers. The owner sets `isVisible`. */
export interface OptionPickerProps<T extends Option> {
  list: readonly T[]
  /** The current option. */
  value?: T
  isVisible: boolean
  onClose?: () => void
  onChange?: (option: T) => void
}

interface OptionSheetProps<T extends Option> extends OptionPickerProps<T> {
  title: string
  /** Returns the option that is marked when the sheet opens. Without it the last mark stays. */
  first?: (value: T | undefined, list: readonly T[]) => T | undefined
  /** In design units. */
  listHeight?: number
  /** Scrolls the marked option to the middle once the sheet is open. */
  isCentered?: boolean
  onOption?: (option: T, index: number) => void
  children: (option: T, isMarked: boolean) => ReactNode
}

/** Milliseconds until the sheet is open and laid out. */
const CENTERED_AFTER = 300

export const valueOrFirst = <T extends Option>(value: T | undefined, list: readonly T[]) =>
  value && Object.keys(value).length ? value : list[0]

/** A sheet of options, of which one can be marked and then confirmed. */
export function OptionSheet<T extends Option>({
  title,
  list,
  value,
  isVisible,
  first,
  listHeight = 640,
  isCentered = false,
  onOption,
  onClose,
  onChange,
  children,
}: OptionSheetProps<T>) {
  const [marked, mark] = useState(value)
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null)
  const room = useRef(0)
  const cards = useRef(new Map<T['key'], { y: number; height: number }>())

  // biome-ignore lint/correctness/useExhaustiveDependencies: `first` is a new function on each render, with the same result
  useEffect(() => {
    if (!isVisible) return
    const choice = first ? first(value, list) : marked
    mark(choice)
    if (!isCentered || !choice) return
    const life = new Scope()
    life.after(CENTERED_AFTER, () => {
      const card = cards.current.get(choice.key)
      if (card) scroller.current?.scrollTo({ y: card.y + (card.height - room.current) / 2, animated: false })
    })
    return life.end
  }, [isVisible, value, list, isCentered])

  const confirm = () => {
    if (!marked) return
    onChange?.(marked)
    mark(undefined)
  }
  return (
    <BottomSheetModal isVisible={isVisible} backdropOpacity={0.6} onBackdropPress={onClose}>
      <WhitePanel title={title} onClose={onClose}>
        <ScrollView
          ref={scroller}
          style={{ maxHeight: W(listHeight) }}
          contentContainerStyle={styles.cards}
          onLayout={event => {
            room.current = event.nativeEvent.layout.height
          }}
        >
          {list.map((option, index) => {
            const isMarked = option.key === marked?.key
            return (
              <TouchableOpacity
                key={option.key}
                accessibilityRole="radio"
                aria-checked={isMarked}
                activeOpacity={0.8}
                style={[styles.card, isMarked && styles.marked]}
                onLayout={event => cards.current.set(option.key, event.nativeEvent.layout)}
                onPress={() => {
                  mark(option)
                  onOption?.(option, index)
                }}
              >
                <View style={styles.content}>{children(option, isMarked)}</View>
                <Image
                  source={isMarked ? markedIcon : unmarkedIcon}
                  style={[styles.check, !isMarked && styles.empty]}
                />
              </TouchableOpacity>
            )
          })}
        </ScrollView>
        <Button
          testID="option-confirm"
          title={t('identitySelect.btn.confirm')}
          disabled={!marked?.key}
          style={styles.confirm}
          onPress={confirm}
        />
      </WhitePanel>
    </BottomSheetModal>
  )
}

/** A line of details, such as "Features: patient". */
export const OptionFact = ({ title, text }: { title: string; text?: string }) => (
  <Text style={optionStyles.text}>
    <Text style={optionStyles.fact}>{title}</Text> {text}
  </Text>
)

/** A picture with details of an option beside it. */
export const PicturedOption = ({ icon, children }: { icon: string; children: ReactNode }) => (
  <View style={optionStyles.pictured}>
    <RemoteImage source={{ uri: icon }} style={optionStyles.icon} />
    <View style={optionStyles.beside}>{children}</View>
  </View>
)

const EMPTY = '#A9ACC0'

export const optionStyles = responsiveStyles(() => ({
  name: { fontSize: W(30), lineHeight: W(44), fontWeight: '600', color: Palette.ink },
  text: { marginTop: W(8), fontSize: W(26), lineHeight: W(38), color: Palette.inkQuiet },
  fact: { color: Palette.ink },
  pictured: { flexDirection: 'row', alignItems: 'center', columnGap: W(24) },
  icon: { width: W(96), height: W(96), borderRadius: W(20) },
  beside: { flex: 1 },
}))

const styles = responsiveStyles(() => ({
  cards: { rowGap: W(24) },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(24),
    padding: W(28),
    borderWidth: W(3),
    borderColor: Palette.paperLine,
    borderRadius: W(28),
  },
  marked: { borderColor: Palette.accent },
  content: { flex: 1 },
  check: { width: W(36), height: W(36) },
  empty: { tintColor: EMPTY },
  confirm: { marginTop: W(32) },
}))
