/*
 * Tries out the modals that let a user pick a style, way, scene, activity, voice, membership plan
 * or picture crop, all fed with sample data. The pickers that share one set of props go through
 * the generic `Picking`, which keeps them mounted and shows them by a flag. The others are opened
 * through `Openables`, which mounts them on demand, so their state starts afresh at each opening.
 */
import { type ComponentProps, type ComponentType, useState } from 'react'
import { PillButton } from '../../src/components/buttons/PillButton'
import { PickerActiveModal } from '../../src/components/pickers/PickerActiveModal'
import { PickerSceneModal } from '../../src/components/pickers/PickerSceneModal'
import { PickerStyleModal } from '../../src/components/pickers/PickerStyleModal'
import { PickerWayModal } from '../../src/components/pickers/PickerWayModal'
import { PickerSoundModal } from '../../src/components/voices/PickerSoundModal'
import { PayMemberModal } from '../../src/modals/PayMemberModal'
import { PictureCropModal } from '../../src/modals/PictureCropModal'
import { Example, report, styles } from './Example'
import { OnKitScreen, Openables } from './Openables'

const media = (file: string) => `${location.origin}/media/${file}`

const icon = media('owl/outfit-1/portrait.webp')
/**
 * At the full width of 828, a cut of 9 to 16 is 828 × 16 / 9 = 1472 high, so 320 of the 1792 are
 * left over and the frame has room to move.
 */
const portrait = { path: media('girl/outfit-1/portrait.webp'), width: 828, height: 1792 }

const scenes = ['Home', 'Office', 'Train'].map(name => ({ key: name, icon, name, desc: `At the ${name}` }))

const ways = ['Calm', 'Curious'].map((title, index) => ({
  key: index + 1,
  value: { title, userGroup: 'People who like long talks', feature: 'Asks before it answers' },
}))

/**
 * The first five get the keys 1 to 5, while 'Your own' gets -1, which keeps it apart from the
 * numbered ones.
 */
const manners = ['Gentle', 'Brief', 'Playful', 'Solemn', 'Like a letter', 'Your own'].map((title, index) => ({
  key: index < 5 ? index + 1 : -1,
  value: {
    title,
    desc: 'Takes its time, and leaves you yours.',
    chatExampleList: [{ user: 'It is late.', assistant: 'Then let us be quiet together for a while.' }],
  },
}))

/**
 * The struck figures follow from the arguments: `linePrice` is twice the price, so 5 gives 10, and
 * a `remainingTime` of 0, the default, leaves the discount label empty.
 */
const plan = (priceCycle: number, name: string, price: number, remainingTime = 0) => ({
  priceCycle,
  priceCycleName: name,
  price,
  linePrice: price * 2,
  currencySymbol: '$',
  discountLabel: remainingTime ? '50% off' : '',
  remainingTime,
  validAfterPurchase: '2030-01-01',
  planFunctionsList: [
    { functionIcon: icon, functionName: 'More outfits', functionDesc: 'A new one each week' },
    { functionIcon: icon, functionName: 'Long films', functionDesc: 'Up to half a minute' },
  ],
})
/**
 * The first and last plans have time remaining and so a discount label; the middle one has
 * neither. `Membership` takes plans from the front, so the order decides which ones the shorter
 * lists show.
 */
const plans = [plan(1, 'Monthly', 5, 65), plan(2, 'Quarterly', 12), plan(3, 'Yearly', 40, 3605)]

/**
 * The props that `Picking` relies on. A modal that needs more has to be wrapped first, as
 * `StylePicker` does.
 */
interface Picker<T> {
  list: readonly T[]
  value?: T
  isVisible: boolean
  onClose: () => void
  onChange: (option: T) => void
}

/**
 * `NoInfer` keeps `list` out of the inference, so `T` comes from the picker alone and a list that
 * lacks a field the picker needs is a type error at the list. Options need a `key`, because that
 * is what gets reported.
 */
function Picking<T extends { key: number | string }>(props: {
  name: string
  list: readonly NoInfer<T>[]
  picker: ComponentType<Picker<T>>
}) {
  // Renamed because JSX takes a lowercase tag for a built-in element, not for a component in a
  // variable.
  const { name, list, picker: PickerModal } = props
  const [isVisible, setVisible] = useState(false)
  // Undefined until the first choice. Closing without choosing leaves it alone, so the modal opens
  // again with the earlier option.
  const [value, choose] = useState<T>()
  return (
    <>
      <PillButton title={name} debounce={0} onPress={() => setVisible(true)} />
      <PickerModal
        list={list}
        value={value}
        isVisible={isVisible}
        onClose={() => setVisible(false)}
        onChange={option => {
          report(`${name}: ${option.key}`)
          choose(option)
          setVisible(false)
        }}
      />
    </>
  )
}

/**
 * `count` cuts the list to its first plans, and `current` is an index into that cut list. Paying
 * and refreshing only report, so the modal stays open until `onClose`.
 */
function Membership({ count, onClose }: { count: number; onClose: () => void }) {
  const [current, select] = useState(0)
  const [isAgreed, agree] = useState(false)
  return (
    <PayMemberModal
      list={plans.slice(0, count)}
      current={current}
      proxyAgree={isAgreed}
      onServeIndex={select}
      onProxySel={() => agree(!isAgreed)}
      onPay={() => report('pay')}
      onRefresh={() => report('refresh')}
      onClose={onClose}
    />
  )
}

/**
 * Adds the props that `Picking` doesn't know; they follow the spread and so win over it. It is
 * defined outside any component because one created during a render would be a new type each time,
 * and React would remount the modal and lose its state.
 */
const StylePicker = (props: ComponentProps<typeof PickerStyleModal>) => (
  <PickerStyleModal {...props} isUpdate avatar={icon} onClickCustom={() => report('a style of their own')} />
)

export const PickersKit = () => (
  <OnKitScreen>
    <Example name="One of several" style={styles.row}>
      <Picking name="PickerStyleModal" list={manners} picker={StylePicker} />
      <Picking name="PickerWayModal" list={ways} picker={PickerWayModal} />
      <Picking name="PickerSceneModal" list={scenes} picker={PickerSceneModal} />
      <Picking
        name="PickerActiveModal"
        list={scenes.map(scene => ({ ...scene, userGroup: 'Everybody', activeWay: 'It writes first' }))}
        picker={PickerActiveModal}
      />
    </Example>
    <Example name="PayMemberModal">
      <Openables
        things={{
          'One plan': close => <Membership count={1} onClose={close('closed')} />,
          'Two plans': close => <Membership count={2} onClose={close('closed')} />,
          'Three plans': close => <Membership count={3} onClose={close('closed')} />,
        }}
      />
    </Example>
    <Example name="PictureCropModal, PickerSoundModal">
      <Openables
        things={{
          'Freely cut': close => (
            <PictureCropModal picture={portrait} shape="free" tip="The whole figure" onDone={close('done')} />
          ),
          'Cut 9 to 16': close => (
            <PictureCropModal picture={portrait} shape={{ width: 9, height: 16 }} onDone={close('done')} />
          ),
          'Round cut': close => <PictureCropModal picture={portrait} shape="round" onDone={close('done')} />,
          // Yields values '0' to '23' under the titles "Voice 1" to "Voice 24", with 'Bright' and
          // 'Deep' in turn. A choice only reports, so several voices can be tried before closing.
          Voices: close => (
            <PickerSoundModal
              list={Array.from({ length: 24 }, (_, index) => ({
                ttsValue: `${index}`,
                title: `Voice ${index + 1}`,
                tag: index % 2 ? 'Deep' : 'Bright',
              }))}
              onChange={({ ttsValue }) => report(`voice ${ttsValue}`)}
              onClose={close('closed')}
            />
          ),
        }}
      />
    </Example>
  </OnKitScreen>
)
