import type { ComponentProps } from 'react'
import { Image, View } from 'react-native'
import searchIcon from '../../assets/common/icon_search.png'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { TextInput } from '../basic/TextInput'
import { TouchableOpacity } from '../basic/TouchableOpacity'

type SearchFieldProps = Omit<ComponentProps<typeof TextInput>, 'style' | 'value' | 'onChangeText'> & {
  value: string
  placeholder: string
  onChangeText: (text: string) => void
}

export function SearchField({ value, placeholder, onChangeText, ...input }: SearchFieldProps) {
  return (
    <View style={styles.field}>
      <Image source={searchIcon} style={styles.icon} />
      <TextInput
        accessibilityLabel={placeholder}
        placeholder={placeholder}
        placeholderTextColor={Palette.textQuiet}
        autoCorrect={false}
        autoCapitalize="none"
        returnKeyType="search"
        {...input}
        value={value}
        style={styles.input}
        onChangeText={onChangeText}
      />
      {value !== '' && (
        <TouchableOpacity accessibilityLabel={t('common.title.cancel')} onPress={() => onChangeText('')}>
          <Image source={Res.icon.close} style={styles.icon} />
        </TouchableOpacity>
      )}
    </View>
  )
}

const styles = responsiveStyles(() => ({
  field: {
    height: W(72),
    paddingHorizontal: W(24),
    borderRadius: W(36),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(16),
    backgroundColor: Palette.pane,
  },
  icon: { width: W(36), height: W(36), tintColor: Palette.textQuiet },
  input: { flex: 1, height: '100%', paddingVertical: 0, fontSize: W(28), color: Palette.text },
}))
