import { Fragment } from 'react'
import { Image, View } from 'react-native'
import looks from '../../../assets/create/step_0.png'
import persona from '../../../assets/create/step_1.png'
import personaAhead from '../../../assets/create/step_1_ahead.png'
import speech from '../../../assets/create/step_2.png'
import speechAhead from '../../../assets/create/step_2_ahead.png'
import publish from '../../../assets/create/step_3.png'
import publishAhead from '../../../assets/create/step_3_ahead.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'

/** Source texts, translated when rendered. */
const STEPS = [
  { title: '角色形象', icon: looks, ahead: looks },
  { title: '人物设定', icon: persona, ahead: personaAhead },
  { title: '对话风格', icon: speech, ahead: speechAhead },
  { title: '发布设置', icon: publish, ahead: publishAhead },
]

interface StepBarProps {
  index: number
  onStep(step: number): void
}

/** The steps of the expert form. Completed ones can be reopened. */
export const StepBar = ({ index, onStep }: StepBarProps) => (
  <View style={styles.bar}>
    {STEPS.map(({ title, icon, ahead }, step) => (
      <Fragment key={title}>
        {step > 0 && <View style={[styles.line, step <= index && styles.done]} />}
        <DebounceButton
          testID={`step-${step}`}
          accessibilityLabel={FitStr(title)}
          accessibilityState={{ selected: step === index }}
          activeOpacity={0.7}
          disabled={step >= index}
          style={styles.step}
          onPress={() => onStep(step)}
        >
          <Image source={step <= index ? icon : ahead} style={styles.icon} />
          <Text numberOfLines={2} style={[styles.title, step <= index && styles.reached]}>
            {FitStr(title)}
          </Text>
        </DebounceButton>
      </Fragment>
    ))}
  </View>
)

const styles = responsiveStyles(() => ({
  bar: { paddingVertical: W(16), paddingHorizontal: W(42), flexDirection: 'row' },
  step: { width: W(152), alignItems: 'center' },
  icon: { width: W(68), height: W(68) },
  line: {
    flex: 1,
    height: W(3),
    marginTop: W(33),
    marginHorizontal: -W(34),
    backgroundColor: alpha(Palette.accentText, 0.2),
  },
  done: { backgroundColor: Palette.accent },
  title: {
    marginTop: W(8),
    fontSize: W(22),
    lineHeight: W(28),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  reached: { fontWeight: '600', color: Palette.text },
}))
