import { ActivityIndicator, Image, View } from 'react-native'
import add from '../../../../assets/create/add.png'
import help from '../../../../assets/create/help.png'
import { RemoteImage } from '../../../../components/basic/RemoteImage'
import { Text } from '../../../../components/basic/Text'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { FormSection } from '../../../../components/FormSection'
import { t } from '../../../../i18n/KeyedI18n'
import { unbroken } from '../../../../i18n/unbroken'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { alpha, Palette } from '../../../../look/Palette'
import type { CharacterCloth } from '../../../../services/outfits/CharacterCloth'
import { drawingUrl, isDrawn } from '../../../../services/outfits/drawings'
import type { RoleCreateVM } from '../RoleCreateVM'
import { UploadTile } from './UploadTile'

interface LooksCardProps {
  editor: RoleCreateVM
}

/** Uploads the picture that the role is created from. */
export const ImageUploadCard = observer(function ImageUploadCard({ editor }: LooksCardProps) {
  const { model, fullBody } = editor
  const label = t('roleCreate.image_upload.full_body')
  return (
    <FormSection title={t('roleCreate.image_upload.card_title')} contentStyle={styles.centred}>
      <UploadTile
        testID="full-body"
        isLabelHidden
        label={label}
        url={model.fullBodyImageUrl}
        onPress={fullBody.onFullBodyClick}
      />
      <View style={styles.caption}>
        <Text style={styles.name}>{label}</Text>
        <Image source={help} style={styles.help} />
      </View>
    </FormSection>
  )
})

/** The role's outfits. */
export const ClothesCard = observer(function ClothesCard({ editor: { outfits } }: LooksCardProps) {
  return (
    <FormSection title={t('roleCreate.clothes.card_title')}>
      {outfits.clothList.map(cloth => (
        <Outfit
          key={cloth.clothNo}
          cloth={cloth}
          name={outfits.nameOf(cloth)}
          onPress={() => outfits.onEditCloth(cloth)}
        />
      ))}
      <DebounceButton
        testID="outfit-add"
        activeOpacity={0.8}
        style={[styles.outfit, styles.add]}
        onPress={outfits.onAddCloth}
      >
        <Image source={add} style={styles.plus} />
        <Text style={styles.name}>{t('roleCreate.clothes.btn_add')}</Text>
      </DebounceButton>
    </FormSection>
  )
})

/** Prefers the chat portrait to the full-body picture. */
const drawingOf = ({ dialoguePortrait, costumeDesign }: CharacterCloth) =>
  drawingUrl(dialoguePortrait) || drawingUrl(costumeDesign)

interface OutfitProps {
  cloth: CharacterCloth
  name: string
  onPress(): void
}

const Outfit = ({ cloth, name, onPress }: OutfitProps) => {
  const { applicableScene } = cloth
  const url = drawingOf(cloth)
  return (
    <DebounceButton activeOpacity={0.8} style={styles.outfit} onPress={onPress}>
      <View style={styles.picture}>
        {!isDrawn(cloth) ? (
          <>
            <ActivityIndicator color={Palette.text} />
            <Text style={styles.note}>{unbroken(t('roleCreate.clothes.generating'))}</Text>
          </>
        ) : (
          !!url && <RemoteImage source={{ uri: url }} resizeMode="contain" style={styles.drawing} />
        )}
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {!!applicableScene && (
        <Text numberOfLines={1} style={styles.note}>
          {applicableScene}
        </Text>
      )}
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  centred: { justifyContent: 'center', paddingTop: W(32) },
  caption: {
    width: '100%',
    marginTop: W(20),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  help: { width: W(30), height: W(30) },
  outfit: {
    width: '48%',
    marginTop: W(24),
    paddingBottom: W(16),
    borderRadius: W(20),
    alignItems: 'center',
    backgroundColor: Palette.field,
  },
  picture: {
    width: '100%',
    height: W(288),
    marginBottom: W(12),
    padding: W(12),
    borderRadius: W(20),
    alignItems: 'center',
    justifyContent: 'center',
    rowGap: W(12),
    backgroundColor: Palette.well,
  },
  drawing: { width: '100%', height: '100%' },
  add: { minHeight: W(380), justifyContent: 'center', rowGap: W(16) },
  plus: { width: W(48), height: W(48) },
  name: {
    paddingHorizontal: W(12),
    fontSize: W(28),
    lineHeight: W(40),
    textAlign: 'center',
    color: Palette.text,
  },
  note: {
    paddingHorizontal: W(12),
    fontSize: W(22),
    lineHeight: W(30),
    textAlign: 'center',
    color: alpha(Palette.text, 0.75),
  },
}))
