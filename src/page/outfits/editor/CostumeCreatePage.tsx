import { Image, View } from 'react-native'
import more from '../../../assets/outfits/more.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { DiamondIcon } from '../../../components/DiamondIcon'
import { FormSection } from '../../../components/FormSection'
import { DarkField } from '../../../components/inputs/DarkField'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { NO_FIGURE } from '../../../components/lists/noFigure'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { priceIn } from '../../../services/CharacterOperateConfig'
import { OUTFIT_OPERATION } from '../../../services/roles/form/settlement'
import { CostumeCreateVM } from './CostumeCreateVM'
import { DrawingCard } from './DrawingCard'
import { EditorSheets } from './EditorSheets'

/** Creates or edits an outfit of a role. */
export class CostumeCreatePage extends basePage<Screens['CostumeCreatePage']> {
  static override pageName = 'CostumeCreatePage'

  readonly #vm = this.retainStore(() => new CostumeCreateVM(this.props, this.handlerBack))

  _render() {
    const vm = this.#vm
    const { isEditMode } = vm
    return (
      <TitledPage
        title={t(`costumeCreate.title.${isEditMode ? 'edit_clothing' : 'create_an_outfit'}`)}
        bar={{ menuNodes: isEditMode && <More onPress={vm.onMorePress} /> }}
        dock={
          <MainButton
            testID="outfit-save"
            title={t(`costumeCreate.title.${isEditMode ? 'save_apparel' : 'create_an_outfit'}`)}
            onPress={() => void vm.onSubmit()}
          />
        }
        over={<EditorSheets vm={vm} />}
      >
        {({ room }) => (
          <FormScroll room={room}>
            {this.#words()}
            {this.#drawings()}
            <Text style={styles.reminder}>
              {t('costumeCreate.text.warm_reminder_when_creating_a').trim()}{' '}
              <DiamondIcon style={styles.diamond} />{' '}
              <Text style={styles.price}>
                {priceIn(vm.drawings.prices.value, OUTFIT_OPERATION) ?? NO_FIGURE}
              </Text>{' '}
              {t('costumeCreate.text.cost_of_creation').trim()}
            </Text>
          </FormScroll>
        )}
      </TitledPage>
    )
  }

  #words() {
    const vm = this.#vm
    const typing = { onFocus: vm.onFocus, onBlur: vm.onBlur }
    return (
      <FormSection contentStyle={styles.card}>
        <DarkField
          {...typing}
          testID="outfit-name"
          label={t('costumeCreate.text.clothing_name')}
          placeholder={t('costumeCreate.placeholder.name_this_outfit')}
          value={vm.costumeName}
          onChangeText={vm.onNameChange}
        />
        <DarkField
          {...typing}
          multiline
          testID="outfit-scenes"
          label={t('costumeCreate.text.applicable_scenarios')}
          placeholder={t('costumeCreate.placeholder.fill_in_the_applicable_scenarios')}
          value={vm.costumeScenes}
          onChangeText={vm.onScenesChange}
        />
      </FormSection>
    )
  }

  #drawings() {
    const { drawings } = this.#vm
    return (
      <FormSection title={t('costumeCreate.title.clothing_settings')} contentStyle={styles.card}>
        <Text style={styles.note}>{t('costumeCreate.text.for_dialogue_drawings_it_is')}</Text>
        <View style={styles.cards}>
          <DrawingCard kind="dialogue" drawings={drawings} label={t('costumeCreate.text.dialogue_drawing')}>
            <Text style={styles.required}>*</Text>
          </DrawingCard>
          <DrawingCard kind="outfit" drawings={drawings} label={t('costumeCreate.text.full_body_painting')}>
            <Text style={styles.optional}>({t('costumeCreate.text.optional')})</Text>
          </DrawingCard>
        </View>
      </FormSection>
    )
  }
}

const More = ({ onPress }: { onPress(): void }) => (
  <DebounceButton
    testID="outfit-more"
    accessibilityLabel={t('costumeCreate.title.delete_clothing')}
    hitSlop={10}
    onPress={onPress}
  >
    <Image source={more} style={styles.more} />
  </DebounceButton>
)

const REMINDER = '#FF8F1F'

const styles = responsiveStyles(() => ({
  card: { flexDirection: 'column', flexWrap: 'nowrap', paddingTop: W(32), rowGap: W(28) },
  note: { fontSize: W(24), lineHeight: W(34), color: alpha(Palette.text, 0.7) },
  cards: { flexDirection: 'row', justifyContent: 'center', columnGap: W(24) },
  required: { color: Palette.danger },
  optional: { color: alpha(Palette.text, 0.7) },
  reminder: {
    marginTop: W(30),
    marginHorizontal: W(42),
    fontSize: W(24),
    lineHeight: W(36),
    color: REMINDER,
  },
  diamond: { width: W(24), height: W(24) },
  price: { fontWeight: '700' },
  more: { width: W(48), height: W(48) },
}))
