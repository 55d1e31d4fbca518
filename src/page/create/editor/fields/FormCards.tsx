import type { ReactNode } from 'react'
import { Image, View } from 'react-native'
import help from '../../../../assets/create/help.png'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { FormSection } from '../../../../components/FormSection'
import { FitStr } from '../../../../i18n/SourceTextI18n'
import { PIXEL, responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import type { PlacedSection } from '../../../../services/roles/form/layout'
import type { RoleCreateVM } from '../RoleCreateVM'
import { FormField, isRow } from './FormField'
import { PersonaCards } from './PersonaCards'
import { SettlementCard } from './SettlementCard'

interface FormCardsProps {
  editor: RoleCreateVM
}

/** All cards of the current step. */
export const FormCards = observer(function FormCards({ editor }: FormCardsProps) {
  const { model, persona, steps } = editor
  const { cards, isQuickMode } = model
  // A template persona first shows only the choice how to write it; the other cards are collapsed.
  const first = cards[0]
  const isFolded = first?.key === 'creativeMode' && !steps.characterProfileExpanded && persona.isOffered
  return (isFolded ? [first] : cards).map((card, index) => {
    if (card.key === 'creationSettlement')
      return <SettlementCard key={card.key} card={card} editor={editor} />
    return (
      <FormCard key={card.key ?? index} card={card} hasHelp={isQuickMode} editor={editor}>
        {card.key === 'creativeMode' && persona.isOffered && <PersonaCards editor={editor} />}
      </FormCard>
    )
  })
})

interface FormCardProps extends FormCardsProps {
  card: PlacedSection
  hasHelp: boolean
  children?: ReactNode
}

const FormCard = ({ card, hasHelp, editor, children }: FormCardProps) => {
  const { helpConfig } = card.fields.find(field => field.helpConfig) ?? {}
  const last = card.fields.at(-1)
  return (
    <>
      <FormSection
        title={card.title}
        contentStyle={last && isRow(last) && styles.list}
        headerRightNode={
          hasHelp && helpConfig?.visible && helpConfig.message ? (
            <DebounceButton
              testID={`help-${card.key}`}
              accessibilityLabel={FitStr('关于${title}', {
                values: { title: card.title?.replaceAll('*', '') ?? '' },
              })}
              hitSlop={10}
              style={styles.help}
              onPress={() => editor.overlays.show({ kind: 'help', help: helpConfig })}
            >
              <Image source={help} style={styles.icon} />
            </DebounceButton>
          ) : undefined
        }
      >
        {card.fields.map((field, index) => {
          const content = <FormField key={field.key} field={field} editor={editor} />
          if (!isRow(field)) return content
          const before = card.fields[index - 1]
          return (
            <View key={field.key} style={[styles.row, before && !isRow(before) && styles.belowField]}>
              <View style={!before && styles.lineless}>{content}</View>
            </View>
          )
        })}
      </FormSection>
      {children}
    </>
  )
}

const styles = responsiveStyles(() => ({
  list: { paddingBottom: 0 },
  /** Spans the whole width of the card. */
  row: { flexGrow: 1, flexBasis: '100%', marginHorizontal: -W(33), overflow: 'hidden' },
  belowField: { marginTop: W(32) },
  /** Each row draws a line above itself; that of the first row is cut off. */
  lineless: { marginTop: -PIXEL },
  help: { marginLeft: W(8), padding: W(8) },
  icon: { width: W(30), height: W(30) },
}))
