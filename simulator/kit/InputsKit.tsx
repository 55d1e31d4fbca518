/*
 * Lays out the app's text and choice inputs in several starting states, so that they can be tried
 * by hand. Small wrappers own the state that the controlled inputs need and feed each change back
 * as a prop, while events that matter only to the onlooker go to `report`. The editors are listed
 * by label in `Openables`, which mounts the one last chosen and hands it `close`; calling the
 * handler that `close` returns reports a word and unmounts the editor. `OnKitScreen` goes around
 * it all, because it provides the screen context.
 */
import { type ComponentProps, useState } from 'react'
import { EditNameModal } from '../../src/components/dialogs/EditNameModal'
import { CheckBoxGroup } from '../../src/components/inputs/CheckBoxGroup'
import { CountedTextInput } from '../../src/components/inputs/CountedTextInput'
import { DarkChoice, DarkField } from '../../src/components/inputs/DarkField'
import { DropdownInput } from '../../src/components/inputs/DropdownInput'
import { PasswordInput } from '../../src/components/inputs/PasswordInput'
import { SearchField } from '../../src/components/inputs/SearchField'
import { TextInputModal } from '../../src/components/inputs/TextInputModal'
import { t } from '../../src/i18n/KeyedI18n'
import { Example, report } from './Example'
import { OnKitScreen, Openables } from './Openables'

/**
 * `start` only seeds the state, so a later change of that prop is ignored. The examples below
 * leave out `maxLength`, so the limit they show is the input's own: 0, 12, 15 and 17 characters
 * stand for empty, nearly full, full and too long.
 */
function Counted({ start, maxLength }: { start: string; maxLength?: number }) {
  const [value, setValue] = useState(start)
  return <CountedTextInput value={value} maxLength={maxLength} onChangeText={setValue} />
}

/**
 * Each name also serves as the key and the value of its choice, so the names have to stay unique.
 * The long one tries out the width of the list.
 */
const NETWORKS = [
  'Lantern',
  'Quiet Night 5G',
  'A neighbour with a very long name of a network',
  'North',
  'Mill',
  'Hill',
]

/**
 * `field` is spread last, so what an example passes wins over the defaults here: `data={[]}`
 * replaces the whole list of networks.
 */
function Networks({
  start = '',
  ...field
}: Partial<ComponentProps<typeof DropdownInput>> & { start?: string }) {
  // The index is looked up in `NETWORKS`: 'Lantern' gives 0, and the default empty string gives
  // -1, so nothing is checked at first.
  const [checked, check] = useState(NETWORKS.indexOf(start))
  return (
    <DropdownInput
      matchAnchorWidth
      data={NETWORKS.map(name => ({ key: name, value: name, name }))}
      placeholder={t('bluetoothProvision.placeholder.select_or_enter_a_wi')}
      defaultValue={start}
      checkedIndex={checked}
      onDropdownSelected={check}
      onTextChange={text => report(text)}
      {...field}
    />
  )
}

/** A controlled editor: the owner stores the text and passes it back. */
function LongText({ onClose }: { onClose: () => void }) {
  // 28 characters repeated 30 times make 840, well over the limit of 200, so the editor opens with
  // a text that is already too long.
  const [value, setValue] = useState('A lantern in a quiet night. '.repeat(30))
  return (
    <TextInputModal
      enforceMaxLength
      maxLength={200}
      placeholder="请在安静环境录制大于10秒、小于2分钟的清晰人声"
      value={value}
      onChangeText={setValue}
      onClose={onClose}
    />
  )
}

/**
 * The search field and the "Name" field share `text`, so typing in one also changes the other.
 * "Story" is given a constant empty value and only reports what is typed.
 */
function Fields() {
  const [text, setText] = useState('A lantern')
  // Holds the chosen titles in the order of choosing. A press removes a title that is present and
  // appends one that isn't: from ['Calm'], pressing 'Kind' gives ['Calm', 'Kind'], and pressing
  // 'Calm' then leaves ['Kind'].
  const [chips, setChips] = useState(['Calm'])
  return (
    <>
      <SearchField
        placeholder={t('common.placeholder.please_enter_your_wi_fi')}
        value={text}
        onChangeText={setText}
      />
      <DarkField isRequired label="Name" maxLength={20} value={text} onChangeText={setText} />
      <DarkField multiline label="Story" placeholder="Once" value="" onChangeText={report} />
      <DarkChoice label="Voice" placeholder="None yet" onPress={() => report('DarkChoice')} />
      <CheckBoxGroup
        list={['Calm', 'Curious', 'Stubborn as a lighthouse in November', 'Kind']}
        selList={chips}
        onPress={({ title }) =>
          setChips(chips.includes(title) ? chips.filter(chip => chip !== title) : [...chips, title])
        }
      />
    </>
  )
}

export function InputsKit() {
  // `close(what)` only builds a handler, hence the extra call at the end. Confirming "Sorrel"
  // reports the name in quotes and unmounts the dialog.
  const confirm = (close: (what: string) => () => void) => (name: string) => close(`"${name}"`)()
  return (
    <OnKitScreen>
      <Example name="SearchField, DarkField, DarkChoice, CheckBoxGroup" style={{ gap: 16 }}>
        <Fields />
      </Example>
      <Example name="CountedTextInput: empty, nearly full, full, too long" style={{ gap: 10 }}>
        <Counted start="" />
        <Counted start="123456789012" />
        <Counted start="123456789012345" />
        <Counted start="12345678901234567" />
      </Example>
      <Example name="DropdownInput: choices, chosen, choices only, plain" style={{ gap: 10 }}>
        <Networks />
        <Networks start="Lantern" />
        <Networks editable={false} />
        <Networks data={[]} arrowIcon={false} />
      </Example>
      <Example name="PasswordInput: empty, from before" style={{ gap: 10 }}>
        <PasswordInput placeholder={t('common.placeholder.please_enter_your_wi_fi')} onSubmit={report} />
        <PasswordInput
          placeholder={t('common.placeholder.please_enter_your_wi_fi')}
          defaultValue="lantern in a quiet night"
          onTextChange={report}
        />
      </Example>
      <Example name="Editors">
        <Openables
          things={{
            'EditNameModal, nickname': close => (
              <EditNameModal
                autoFocus
                name="Sorrel"
                onConfirm={confirm(close)}
                onClose={close('cancelled')}
              />
            ),
            'EditNameModal, device': close => (
              <EditNameModal
                length={10}
                title={t('chat.device_rename.title')}
                tips={t('chat.device_rename.tips')}
                placeholder={t('chat.device_rename.input.placeholder')}
                onConfirm={confirm(close)}
                onClose={close('cancelled')}
              />
            ),
            // No `value` is passed here, unlike in `LongText`, so this shows the editor without an
            // owner that stores its text; only the length is reported.
            TextInputModal: close => (
              <TextInputModal
                placeholder="请在安静环境录制大于10秒、小于2分钟的清晰人声"
                onChangeText={text => report(`typed ${text.length}`)}
                onClose={close('closed')}
              />
            ),
            'TextInputModal, too long': close => <LongText onClose={close('closed')} />,
          }}
        />
      </Example>
    </OnKitScreen>
  )
}
