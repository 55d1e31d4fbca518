import type { ComponentType } from 'react'
import { View } from 'react-native'
import { AccessibleSwitch } from '../../../../components/buttons/AccessibleSwitch'
import { SegmentedSwitch } from '../../../../components/buttons/SegmentedSwitch'
import { DiamondIcon } from '../../../../components/DiamondIcon'
import { CheckBoxGroup } from '../../../../components/inputs/CheckBoxGroup'
import { DarkField } from '../../../../components/inputs/DarkField'
import { ListRow } from '../../../../components/lists/ListRow'
import { t } from '../../../../i18n/KeyedI18n'
import { W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import type { RoleFieldType, RoleFormField } from '../../../../services/roles/form/RoleForm'
import type { RoleCreateVM } from '../RoleCreateVM'
import { DetailImageField } from './DetailImageField'
import { ChoiceRow, FieldFrame, LongText, styles } from './FieldParts'

export interface FormFieldProps {
  field: RoleFormField
  editor: RoleCreateVM
}

/** Short texts are edited in place, long ones in a modal. */
function InputField({ field, editor }: FormFieldProps) {
  const { answers, model } = editor
  const { key, inputType, keyboardType, textAlign, height, maxLength } = field
  const isPrice = key === 'pricing'
  const placeholder = isPrice ? t('roleCreate.input.pricing_placeholder') : field.placeholder
  const text = answers.text(key)
  return (
    <FieldFrame
      field={field}
      error={model.inputErrors[key]}
      count={maxLength ? `${text.length}/${maxLength}` : undefined}
    >
      {inputType === 'multi' ? (
        <LongText
          testID={`field-${key}`}
          label={field.label}
          text={text}
          placeholder={placeholder}
          height={height || 110}
          onPress={() => answers.onMultiInput(field)}
        />
      ) : (
        <View>
          <DarkField
            isLabelHidden
            testID={`field-${key}`}
            label={field.label || placeholder || ''}
            value={text}
            placeholder={placeholder}
            keyboardType={keyboardType === 'number-pad' ? 'number-pad' : 'default'}
            returnKeyType="done"
            inputStyle={[{ textAlign }, isPrice && styles.priced, !!height && { minHeight: W(height) }]}
            onChangeText={typed => answers.onInputChanged(field, typed)}
          />
          {isPrice && <DiamondIcon style={styles.diamond} />}
        </View>
      )}
    </FieldFrame>
  )
}

function RadioField({ field, editor: { answers } }: FormFieldProps) {
  const { key, options = [] } = field
  const labels = options.map(({ label }) => label)
  const chosen = answers.chosenIndex(field)
  const choose = ({ index }: { index: number }) => answers.onRadioSel(key, options[index]!)
  return (
    <FieldFrame field={field}>
      {labels.length > 3 ? (
        <CheckBoxGroup
          isSingle
          list={labels}
          selList={labels.slice(chosen, chosen + 1)}
          style={styles.chips}
          onPress={choose}
        />
      ) : (
        <SegmentedSwitch data={labels} selIndex={chosen} style={styles.segments} onPress={choose} />
      )}
    </FieldFrame>
  )
}

/** Some options have a text input of their own. */
function CheckBoxField({ field, editor: { answers } }: FormFieldProps) {
  const { key, options = [], isSingle } = field
  const chosen = answers.chosenOptions(key)
  return (
    <FieldFrame field={field}>
      <CheckBoxGroup
        isSingle={isSingle}
        list={options.map(({ label }) => label)}
        selList={chosen.map(({ label }) => label)}
        style={styles.chips}
        onPress={({ index }) => answers.onCheckBox(field, options[index]!)}
      />
      {chosen.map(
        ({ label, extraInput }) =>
          extraInput?.key && (
            <DarkField
              key={extraInput.key}
              isLabelHidden
              label={extraInput.placeholder || label}
              value={answers.text(extraInput.key)}
              placeholder={extraInput.placeholder}
              returnKeyType="done"
              style={styles.extra}
              onChangeText={typed => answers.onInputChanged({ key: extraInput.key, type: 'input' }, typed)}
            />
          ),
      )}
    </FieldFrame>
  )
}

const DateField = ({ field, editor: { answers } }: FormFieldProps) => (
  <FieldFrame field={field}>
    <ChoiceRow
      field={field}
      value={answers.text(field.key)}
      placeholder={field.placeholder}
      onPress={() => answers.onDate(field.key)}
    />
  </FieldFrame>
)

const VoiceField = ({ field, editor: { answers, voices } }: FormFieldProps) => (
  <FieldFrame field={field}>
    <ChoiceRow
      field={field}
      value={voices.find(answers.text(field.key))?.title}
      placeholder={field.placeholder}
      onPress={() => void voices.onVoice(field.key)}
    />
  </FieldFrame>
)

const ActionSheetField = ({ field, editor: { answers } }: FormFieldProps) => (
  <ListRow
    testID={`field-${field.key}`}
    title={`${field.label ?? ''}${field.required ? '*' : ''}`}
    value={answers.label(field.key) || t('accountInfo.identity.unselected')}
    onPress={() => answers.onActionSheet(field, field.options ?? [])}
  />
)

const LanguageField = ({ field, editor: { answers } }: FormFieldProps) => (
  <FieldFrame field={field}>
    <ChoiceRow
      field={field}
      value={answers.label(field.key)}
      placeholder={t('accountInfo.identity.unselected')}
      onPress={() => answers.onActionSheet(field, field.options ?? [])}
    />
  </FieldFrame>
)

const VoiceLanguageField = ({ field, editor: { answers, voices } }: FormFieldProps) => (
  <FieldFrame field={field} hint={voices.languageHint}>
    <ChoiceRow
      field={field}
      value={voices.languageLabel}
      placeholder={t('accountInfo.identity.unselected')}
      isDisabled={!voices.languageOptions.length}
      onPress={() => answers.onActionSheet(field, voices.languageOptions)}
    />
  </FieldFrame>
)

const SwitchField = ({ field: { key, label = '' }, editor: { answers } }: FormFieldProps) => (
  <ListRow title={label}>
    <AccessibleSwitch
      testID={`field-${key}`}
      accessibilityLabel={label}
      value={answers.isOn(key)}
      onValueChange={() => answers.onSwitch(key)}
    />
  </ListRow>
)

const TopicField = ({ field, editor: { answers } }: FormFieldProps) => (
  <ListRow testID={`field-${field.key}`} title={field.label ?? ''} onPress={() => answers.onTopic(field)} />
)

/** Components by type of field. Unknown types are skipped, because a newer server may send more. */
const FIELDS: Partial<Record<RoleFieldType, ComponentType<FormFieldProps>>> = {
  input: observer(InputField),
  radio: observer(RadioField),
  checkbox: observer(CheckBoxField),
  datepicker: observer(DateField),
  voice: observer(VoiceField),
  actionSheet: observer(ActionSheetField),
  language: observer(LanguageField),
  voiceLanguage: observer(VoiceLanguageField),
  switch: observer(SwitchField),
  topic: observer(TopicField),
  detailImage: observer(DetailImageField),
}

/** True for fields that are rows of a list. */
export const isRow = ({ type }: RoleFormField) =>
  type === 'switch' || type === 'topic' || type === 'actionSheet'

export function FormField(props: FormFieldProps) {
  const Field = FIELDS[props.field.type]
  return Field ? <Field {...props} /> : null
}
