import { Image, View } from 'react-native'
import expand from '../../../../assets/create/expand.png'
import { Text } from '../../../../components/basic/Text'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { FormSection } from '../../../../components/FormSection'
import { t } from '../../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { Palette } from '../../../../look/Palette'
import type { RoleCreateVM } from '../RoleCreateVM'
import { LongText } from './FieldParts'

/** Generates a persona from notes, or shows the cards to write it by hand. */
export const PersonaCards = observer(function PersonaCards({ editor }: { editor: RoleCreateVM }) {
  const { persona, steps } = editor
  const { customText } = persona
  const isEmpty = !customText.trim()
  return (
    <>
      <FormSection title={t('roleCreate.file_upload.card_title')}>
        <View style={styles.notes}>
          <LongText
            testID="persona-notes"
            text={customText}
            placeholder={t('roleCreate.text.fill_in_the_relevant_information')}
            height={308}
            onPress={persona.onTextInput}
          />
        </View>
        <DebounceButton
          testID="persona-write"
          activeOpacity={0.7}
          disabled={isEmpty}
          style={[styles.write, isEmpty && styles.off]}
          onPress={persona.onTextGenerate}
        >
          <Text style={styles.words}>{t('roleCreate.file_upload.btn_generate_full')}</Text>
        </DebounceButton>
      </FormSection>
      {!steps.characterProfileExpanded && (
        <DebounceButton
          testID="persona-expand"
          activeOpacity={0.7}
          style={styles.expand}
          onPress={steps.onExpandCharacterProfile}
        >
          <Text style={styles.words}>{t('roleCreate.btn.expand_profile')}</Text>
          <Image source={expand} style={styles.arrow} />
        </DebounceButton>
      )}
    </>
  )
})

const WRITE = '#5A48B8'

const styles = responsiveStyles(() => ({
  notes: { width: '100%', marginTop: W(32) },
  write: {
    width: '100%',
    minHeight: W(80),
    marginTop: W(24),
    borderRadius: W(40),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: WRITE,
  },
  off: { opacity: 0.5 },
  words: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  expand: {
    minHeight: W(80),
    marginTop: W(32),
    paddingHorizontal: W(32),
    borderRadius: W(40),
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(12),
    backgroundColor: Palette.pane,
  },
  arrow: { width: W(32), height: W(32) },
}))
