import { useRef } from 'react'
import { FlatList, Image, View } from 'react-native'
import marked from '../../../assets/common/sel44.png'
import unmarked from '../../../assets/common/unsel44.png'
import { RemoteImage } from '../../../components/basic/RemoteImage'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { BaseActionSheet } from '../../../components/sheets/BaseActionSheet'
import { SheetHandle } from '../../../components/sheets/SheetHandle'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import type { BaseModalHandle } from '../../../navigation/BaseModal'
import { pictureOf } from './fields/clothPicture'
import type { RoleOutfits } from './RoleOutfits'

interface ClothSelectionModalProps {
  outfits: Pick<RoleOutfits, 'clothList' | 'nameOf'>
  /** Number of the selected outfit. */
  chosen: string
  onChoose(clothNo: string): void
  onConfirm(clothNo: string): void
  onClose(): void
}

/** Chooses the outfit for the role's public pictures. */
export const ClothSelectionModal = observer(function ClothSelectionModal({
  outfits,
  chosen,
  onChoose,
  onConfirm,
  onClose,
}: ClothSelectionModalProps) {
  const sheet = useRef<BaseModalHandle>(null)
  return (
    <BaseActionSheet
      ref={sheet}
      safeArea
      testID="ClothSelectionModal"
      onBackdropPress={() => sheet.current?.hide(onClose)}
    >
      <SheetHandle />
      <Text role="heading" style={styles.heading}>
        {t('roleCreate.cloth_selection.title')}
      </Text>
      <FlatList
        style={styles.list}
        showsVerticalScrollIndicator={false}
        data={outfits.clothList}
        extraData={chosen}
        keyExtractor={({ clothNo }) => clothNo}
        renderItem={({ item: cloth }) => {
          const { clothNo, clothingDesc } = cloth
          const name = outfits.nameOf(cloth)
          const isChosen = clothNo === chosen
          return (
            <DebounceButton
              accessibilityRole="radio"
              accessibilityLabel={name}
              aria-checked={isChosen}
              activeOpacity={0.7}
              interval={0}
              style={styles.row}
              onPress={() => onChoose(clothNo)}
            >
              <RemoteImage source={{ uri: pictureOf(cloth) }} style={styles.picture} />
              <View style={styles.words}>
                <Text numberOfLines={1} style={styles.name}>
                  {name}
                </Text>
                {!!clothingDesc && (
                  <Text numberOfLines={2} style={styles.note}>
                    {clothingDesc}
                  </Text>
                )}
              </View>
              <Image source={isChosen ? marked : unmarked} style={styles.mark} />
            </DebounceButton>
          )
        }}
      />
      <View style={styles.button}>
        <MainButton
          testID="outfit-confirm"
          title={t('common.btn.ok')}
          onPress={() => sheet.current?.hide(() => onConfirm(chosen))}
        />
      </View>
    </BaseActionSheet>
  )
})

const styles = responsiveStyles(() => ({
  heading: {
    marginHorizontal: W(42),
    marginBottom: W(12),
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '700',
    color: Palette.text,
  },
  list: { maxHeight: W(500), paddingHorizontal: W(42) },
  row: { minHeight: W(144), flexDirection: 'row', alignItems: 'center' },
  picture: { width: W(96), height: W(96), borderRadius: W(16), backgroundColor: Palette.well },
  words: { flex: 1, marginHorizontal: W(24) },
  name: { fontSize: W(30), lineHeight: W(42), color: Palette.text },
  note: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  mark: { width: W(40), height: W(40) },
  button: { marginHorizontal: W(42), marginVertical: W(24) },
}))
