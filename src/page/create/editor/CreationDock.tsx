import { View } from 'react-native'
import { BottomDock } from '../../../components/BottomDock'
import { MainButton } from '../../../components/buttons/MainButton'
import { QuietButton } from '../../../components/buttons/QuietButton'
import { NO_FIGURE } from '../../../components/lists/noFigure'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import type { RoleCreateVM } from './RoleCreateVM'

interface CreationDockProps {
  editor: RoleCreateVM
  inset: number
  onRoom(room: number): void
}

/** The buttons at the bottom of the editor: next step, or publish. */
export const CreationDock = observer(function CreationDock({ editor, inset, onRoom }: CreationDockProps) {
  return (
    <BottomDock inset={inset} onRoom={onRoom}>
      {editor.model.isQuickMode ? <QuickButton editor={editor} /> : <StepButtons editor={editor} />}
    </BottomDock>
  )
})

type ButtonProps = Pick<CreationDockProps, 'editor'>

const QuickButton = observer(function QuickButton({ editor: { prices, publishing } }: ButtonProps) {
  const { isKnown, isQuickFirstCreate, quickCost, quickCostWithoutDiscount } = prices
  return (
    <MainButton
      testID="create-role"
      title={t('square.title_bar.create_role')}
      diamonds={isKnown ? quickCost || undefined : NO_FIGURE}
      fullPrice={isQuickFirstCreate ? quickCostWithoutDiscount : 0}
      badge={isQuickFirstCreate ? t('roleCreate.badge.first_discount') : undefined}
      onPress={() => void publishing.publishQuickCharacter()}
    />
  )
})

const StepButtons = observer(function StepButtons({
  editor: { model, steps, answers, prices },
}: ButtonProps) {
  const { stepIndex } = model
  const isLast = stepIndex === 3
  const previous = (
    <QuietButton
      testID="step-previous"
      title={t('roleCreate.btn.previous')}
      style={styles.previous}
      onPress={steps.onPrevious}
    />
  )
  // Publishing needs a picture, and isn't possible while the role is being generated.
  if (isLast && (!model.fullBodyImageUrl || model.publishStatus === PublishStatus.Generating)) return previous
  const { filled, total } = answers.progress
  return (
    <View style={styles.pair}>
      {stepIndex > 0 && previous}
      {/* The same button on all steps: it ignores the second press of a double tap. */}
      <View style={styles.next}>
        <MainButton
          testID="step-next"
          title={t(isLast ? 'square.title_bar.create_role' : 'roleCreate.btn.next')}
          note={
            stepIndex === 1 ? t('roleCreate.step.subtitle_filled', { values: { filled, total } }) : undefined
          }
          diamonds={(isLast && prices.createRoleCost) || undefined}
          first="title"
          isDisabled={stepIndex === 0 && !steps.canGoOn}
          isDim={!steps.canGoOn}
          isBusy={steps.isBusy}
          onPress={() => void steps.onNext()}
        />
      </View>
    </View>
  )
})

const styles = responsiveStyles(() => ({
  pair: { flexDirection: 'row', columnGap: W(20) },
  previous: { paddingHorizontal: W(24) },
  next: { flex: 1 },
}))
