/*
 * Lays out the app's buttons and switches as a gallery, with their variants under named examples.
 * Most handlers call report, which shows the last event and how often it came in a row, so a press
 * that a control holds back can be told from one that it passes on. Controls whose value has to
 * change sit in small components with their own state. The others keep nothing here, and pressing
 * them only alters the reported line.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { Text } from '../../src/components/basic/Text'
import { TouchableOpacity } from '../../src/components/basic/TouchableOpacity'
import { AccessibleSwitch } from '../../src/components/buttons/AccessibleSwitch'
import { Button } from '../../src/components/buttons/Button'
import { DebounceButton } from '../../src/components/buttons/DebounceButton'
import { DiamondActionButton } from '../../src/components/buttons/DiamondActionButton'
import { GradientButton } from '../../src/components/buttons/GradientButton'
import { InlineChoice } from '../../src/components/buttons/InlineChoice'
import { MainButton } from '../../src/components/buttons/MainButton'
import { PillButton } from '../../src/components/buttons/PillButton'
import { PrimaryButton } from '../../src/components/buttons/PrimaryButton'
import { QuietButton } from '../../src/components/buttons/QuietButton'
import { SegmentedSwitch } from '../../src/components/buttons/SegmentedSwitch'
import { Scope } from '../../src/core/Scope'
import { t } from '../../src/i18n/KeyedI18n'
import { Res } from '../../src/look/Res'
import { BottomButtonBar } from '../../src/page/web/BottomButtonBar'
import { Example, report, styles } from './Example'

/**
 * A title too long for a short button, used for the busy MainButton, the disabled QuietButton and
 * one PrimaryButton.
 */
const LONG = 'Confirm the agreement, pay and start talking with everybody'

/**
 * Keeps the chosen index, which SegmentedSwitch takes as a prop. start counts only at the first
 * render; the example with -1 begins with an index that belongs to none of its titles.
 */
function Switch({ titles, start = 0 }: { titles: string[]; start?: number }) {
  const [index, setIndex] = useState(start)
  return (
    <SegmentedSwitch
      data={titles}
      selIndex={index}
      onPress={choice => {
        // The index is part of the reported text, so choosing 1 and then 2 shows "switch 1 ×1" and
        // "switch 2 ×1", while repeating a choice raises the count. The switches share these
        // texts, so the line doesn't tell which of them was pressed.
        setIndex(choice.index)
        report(`switch ${choice.index}`)
      }}
    />
  )
}

/**
 * One boolean feeds all three controls, so a choice in any enabled one shows in the others. The
 * disabled switch has a handler too: if it let a press through, the other two would change with
 * it.
 */
function Choices() {
  const [isShown, show] = useState(true)
  return (
    <>
      <InlineChoice
        label="InlineChoice"
        options={[
          { title: 'Show', value: true },
          { title: "Don't show", value: false },
        ]}
        value={isShown}
        onChoose={show}
      />
      <AccessibleSwitch accessibilityLabel="AccessibleSwitch" value={isShown} onValueChange={show} />
      <AccessibleSwitch disabled accessibilityLabel="off" value={isShown} onValueChange={show} />
    </>
  )
}

/** Half a second after a press it is an order, after the next one there is another button in its place. */
function Changing() {
  // 0 shows "Next", 1 shows "Order", and from 2 on the delete button takes the place.
  const [step, setStep] = useState(0)
  // The initialiser function runs once, so every render works with the same Scope and not with a
  // new one.
  const [scope] = useState(() => new Scope())
  // Reports at once but changes the button half a second later, which leaves time for further
  // presses on the old one. Each of them counts from the step of its own render: two quick presses
  // on "Next" both set step 1, so "Order" isn't skipped.
  const press = (what: string) => {
    report(what)
    scope.after(500, () => setStep(step + 1))
  }
  // A different component type, so React mounts a new button here. Between steps 0 and 1 the same
  // MainButton stays mounted and only gets another title and handler, and with them whatever state
  // it keeps.
  if (step > 1)
    return (
      <GradientButton meaning="delete" replaces="order" style={own.plain} onPress={() => report('deleted')}>
        <Text style={own.white}>Delete</Text>
      </GradientButton>
    )
  return <MainButton title={step ? 'Order' : 'Next'} onPress={() => press(step ? 'ordered' : 'next')} />
}

/**
 * Disabled and busy examples mostly have handlers as well, with texts of their own such as
 * "disabled QuietButton": seeing one at the top means that the press came through. Examples
 * without onPress report nothing. An example's name is also its test id, so renaming one changes
 * what tests have to look for. The translated titles are fetched during rendering, unlike the
 * English literals.
 */
export function ButtonsKit() {
  return (
    <>
      <Example name="MainButton: plain, priced, reduced, busy, off, danger" style={own.column}>
        <MainButton title={t('common.btn.ok')} onPress={() => report('MainButton')} />
        <MainButton
          diamonds={30}
          title={t('common.btn.ok')}
          note="for a month"
          onPress={() => report('paid')}
        />
        <MainButton
          diamonds={20}
          fullPrice={30}
          badge="-33 %"
          title={t('common.btn.ok')}
          onPress={() => report('paid less')}
        />
        <MainButton isBusy title={LONG} onPress={() => report('busy MainButton')} />
        <MainButton isDisabled title={t('common.btn.ok')} onPress={() => report('disabled MainButton')} />
        <MainButton isDanger title={t('common.btn.ok')} onPress={() => report('danger')} />
      </Example>
      <Example name="QuietButton" style={own.column}>
        <QuietButton title={t('common.title.cancel')} onPress={() => report('QuietButton')} />
        <QuietButton isDisabled title={LONG} onPress={() => report('disabled QuietButton')} />
      </Example>
      <Example name="Buttons that change in place">
        <Changing />
      </Example>
      <Example name="TouchableOpacity: counts fast presses" style={styles.row}>
        <TouchableOpacity style={own.plain} onPress={() => report('counted')}>
          <Text style={own.white}>+1</Text>
        </TouchableOpacity>
      </Example>
      <Example name="InlineChoice, AccessibleSwitch" style={styles.row}>
        <Choices />
      </Example>
      <Example name="PrimaryButton">
        <PrimaryButton text={t('common.btn.ok')} onPress={() => report('PrimaryButton')} />
      </Example>
      <Example name="PrimaryButton, long text">
        <PrimaryButton text={LONG} />
      </Example>
      <Example name="PrimaryButton, disabled">
        <PrimaryButton disabled text={t('common.btn.ok')} onPress={() => report('disabled PrimaryButton')} />
      </Example>
      <Example name="PrimaryButton, busy for a minute">
        <PrimaryButton text={t('common.btn.ok')} debounce={60_000} onPress={() => report('busy')} />
      </Example>
      <Example name="PillButton" style={styles.row}>
        <PillButton title={t('common.btn.ok')} onPress={() => report('PillButton')} />
        <PillButton outline title={t('common.title.cancel')} />
        <PillButton gradient title={t('common.btn.ok')} />
        <PillButton leftIcon={Res.icon.heart} title={t('common.btn.ok')} />
      </Example>
      <Example name="PillButton, busy for two seconds" style={styles.row}>
        <PillButton title={t('common.text.join')} debounce={2000} onPress={() => report('join')} />
      </Example>
      <Example name="GradientButton">
        <GradientButton style={own.wide} onPress={() => report('GradientButton')}>
          <Text style={own.white}>{t('square.title_bar.create_role')}</Text>
        </GradientButton>
      </Example>
      <Example name="GradientButton, flat and disabled">
        <GradientButton disabled colors={['#736E8C', '#736E8C']} style={own.wide}>
          <Text style={own.white}>{t('square.title_bar.create_role')}</Text>
        </GradientButton>
      </Example>
      <Example name="DebounceButton" style={styles.row}>
        <DebounceButton style={own.plain} onPress={() => report('DebounceButton')}>
          <Text style={own.white}>400 ms</Text>
        </DebounceButton>
      </Example>
      <Example name="DiamondActionButton" style={own.stage}>
        <DiamondActionButton title={t('square.title_bar.create_role')} />
      </Example>
      <Example name="DiamondActionButton, with a price" style={own.stage}>
        <DiamondActionButton diamond={30} title={t('voiceCreate.text.create_sounds')} />
      </Example>
      <Example name="DiamondActionButton, delete" style={own.stage}>
        <DiamondActionButton
          backgroundColor="#FA5151"
          enable={false}
          title={t('myWork.title.delete_selected_role')}
        />
      </Example>
      <Example name="Button" style={own.column}>
        <Button title={t('common.btn.ok')} onPress={() => report('Button')} />
        <Button type="outline" title={t('common.title.cancel')} />
        <Button disabled title={t('common.btn.ok')} />
      </Example>
      <Example name="BottomButtonBar" style={own.column}>
        <BottomButtonBar isBottom btns={[{ title: t('common.btn.ok') }]} />
        <BottomButtonBar
          layout="horizontal"
          btns={[{ type: 'outline', title: t('common.title.cancel') }, { title: t('common.btn.ok') }]}
        />
      </Example>
      <Example name="SegmentedSwitch">
        <Switch titles={[t('pickerSoundModal.text.system_sound'), t('chat.short_drama.label.my_voice')]} />
        <Switch titles={['1', '2', '3']} start={2} />
        <Switch titles={['A', 'B']} start={-1} />
      </Example>
    </>
  )
}

/**
 * The radius of "wide" is half its height, 24 of 48, which gives round ends. "stage" reserves a
 * height of 60 for each DiamondActionButton, and "column" and the shared row style set the gaps
 * between several controls in one example.
 */
const own = StyleSheet.create({
  wide: { height: 48, borderRadius: 24 },
  white: { color: 'white', fontSize: 15 },
  plain: { padding: 12, borderRadius: 12, backgroundColor: '#282841' },
  stage: { height: 60 },
  column: { gap: 10 },
})
