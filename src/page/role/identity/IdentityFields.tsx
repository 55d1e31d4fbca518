import { NoticeDialog } from '../../../components/dialogs/NoticeDialog'
import { CheckBoxGroup } from '../../../components/inputs/CheckBoxGroup'
import { CountedTextInput } from '../../../components/inputs/CountedTextInput'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import type { TextKey } from '../../../i18n/texts'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { GENDERS, type IdentityCardForm, NAME_LENGTH } from './IdentityCardForm'

interface NameFieldProps {
  form: IdentityCardForm
  placeholder: string
  onBlur?: () => void
  /** Hides the hint until the name is too long. */
  isQuiet?: boolean
  tooLong?: TextKey
  testID: string
}

export const NameField = observer(function NameField({ form, ...input }: NameFieldProps) {
  return (
    <CountedTextInput
      {...input}
      value={form.idName}
      maxLength={NAME_LENGTH}
      placeholderTextColor={Palette.textQuiet}
      inputStyle={styles.input}
      hintStyle={form.idName.length > NAME_LENGTH ? styles.tooLong : styles.hint}
      onChangeText={form.onIdNameChange}
    />
  )
})

interface GenderFieldProps {
  form: IdentityCardForm
  onChoose: (index: number) => void
}

export const GenderField = observer(function GenderField({ form, onChoose }: GenderFieldProps) {
  const genders = GENDERS.map(({ name }) => FitStr(name))
  return (
    <CheckBoxGroup
      isSingle
      list={genders}
      selList={genders.slice(form.genderIndex, form.genderIndex + 1)}
      style={styles.genders}
      onPress={({ index }) => onChoose(index)}
    />
  )
})

/** A function, not a component: `TextInputModal` needs undefined while there is no notice. */
export const formNotice = (form: IdentityCardForm) =>
  form.notice && (
    <NoticeDialog
      title={t('common.title.reminder')}
      message={form.notice.message}
      onConfirm={form.onNoticeConfirm}
      onClose={form.onNoticeClose}
    />
  )

const styles = responsiveStyles(() => ({
  input: {
    marginTop: W(20),
    height: W(80),
    borderRadius: W(20),
    color: Palette.text,
    backgroundColor: Palette.field,
  },
  hint: { color: Palette.textQuiet },
  tooLong: { color: Palette.danger },
  genders: { marginTop: W(20) },
}))
