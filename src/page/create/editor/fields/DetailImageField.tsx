import { ActivityIndicator, View } from 'react-native'
import { RemoteImage } from '../../../../components/basic/RemoteImage'
import { Text } from '../../../../components/basic/Text'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { t } from '../../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { Palette } from '../../../../look/Palette'
import { DetailImageStatus } from '../../../../services/roles/RoleCreateEnums'
import type { DetailImageType } from '../Overlays'
import { ChoiceRow, FieldFrame } from './FieldParts'
import type { FormFieldProps } from './FormField'

/** The outfit for the role's public pictures, and the two pictures generated from it. */
export function DetailImageField({ field, editor }: FormFieldProps) {
  const { detailImages, overlays } = editor
  const { clothTitle, roleDetailImage } = detailImages
  const { appImageStatus, avatarImageStatus, appImageUrl, avatarImageUrl } = roleDetailImage ?? {}
  const isLoading = !roleDetailImage
  const isKnown = appImageStatus !== undefined && avatarImageStatus !== undefined
  const change = (type: DetailImageType) => () => detailImages.onRegenerateDetailImage(type)
  return (
    <FieldFrame field={field}>
      <ChoiceRow
        field={field}
        value={clothTitle}
        placeholder={field.placeholder || t('roleCreate.detail_image.cloth_placeholder')}
        onPress={() => overlays.show({ kind: 'outfit' })}
      />
      {!!clothTitle && (
        <View style={styles.cards}>
          <DetailImage
            type="portrait"
            isLoading={isLoading}
            status={appImageStatus}
            url={appImageUrl}
            onPress={change('portrait')}
          />
          <DetailImage
            type="avatar"
            isLoading={isLoading}
            status={avatarImageStatus}
            url={avatarImageUrl}
            onPress={change('avatar')}
          />
        </View>
      )}
      {isKnown && (
        <DebounceButton
          testID="detail-preview"
          activeOpacity={0.7}
          style={styles.preview}
          onPress={() => void detailImages.onPreviewDetailPage()}
        >
          <Text style={styles.words}>{t('roleCreate.detail_image.btn_preview')}</Text>
        </DebounceButton>
      )}
    </FieldFrame>
  )
}

interface DetailImageProps {
  type: DetailImageType
  /** The status isn't known yet: the picture may already exist. */
  isLoading: boolean
  status?: DetailImageStatus
  url?: string
  onPress(): void
}

function DetailImage({ type, isLoading, status, url, onPress }: DetailImageProps) {
  const label = t(`roleCreate.detail_image.label_${type}`)
  const isNew = !isLoading && status === DetailImageStatus.None
  const isRunning = status === DetailImageStatus.Pending || status === DetailImageStatus.Handling
  const isOver =
    status === DetailImageStatus.Success ||
    status === DetailImageStatus.Failed ||
    status === DetailImageStatus.Cancel
  return (
    <View style={styles.card}>
      <View style={styles.area}>
        {isNew && <Small title={t('roleCreate.detail_image.btn_create')} label={label} onPress={onPress} />}
        {(isLoading || isRunning) && <ActivityIndicator color={Palette.text} />}
        {isRunning && <Text style={styles.note}>{t('roleCreate.btn.generating')}</Text>}
        {status === DetailImageStatus.Success && !!url && (
          <RemoteImage source={{ uri: url }} style={type === 'avatar' ? styles.avatar : styles.portrait} />
        )}
        {status === DetailImageStatus.Failed && (
          <Text style={styles.note}>{t('roleCreate.detail_image.state_failed')}</Text>
        )}
        {status === DetailImageStatus.Cancel && (
          <Text style={styles.note}>{t('roleCreate.detail_image.state_cancelled')}</Text>
        )}
      </View>
      <View style={styles.foot}>
        <Text style={styles.label}>{label}</Text>
        {isOver && <Small title={t('roleCreate.detail_image.btn_modify')} label={label} onPress={onPress} />}
      </View>
    </View>
  )
}

const Small = ({ title, label, onPress }: { title: string; label: string; onPress(): void }) => (
  <DebounceButton
    accessibilityLabel={`${title}, ${label}`}
    activeOpacity={0.7}
    style={styles.small}
    onPress={onPress}
  >
    <Text numberOfLines={1} style={styles.words}>
      {title}
    </Text>
  </DebounceButton>
)

const styles = responsiveStyles(() => ({
  cards: { marginTop: W(20), flexDirection: 'row', justifyContent: 'space-between' },
  card: { width: '48%', alignItems: 'center' },
  area: {
    width: '100%',
    aspectRatio: 292 / 519,
    borderRadius: W(20),
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    rowGap: W(16),
    backgroundColor: Palette.well,
  },
  portrait: { width: '100%', height: '100%' },
  // A radius larger than any card makes it a circle.
  avatar: { width: '89%', aspectRatio: 1, borderRadius: W(750) },
  note: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: Palette.textSoft },
  foot: {
    marginTop: W(12),
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: W(12),
    rowGap: W(8),
  },
  label: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
  small: {
    minHeight: W(65),
    paddingHorizontal: W(24),
    borderRadius: W(33),
    justifyContent: 'center',
    backgroundColor: Palette.pane,
  },
  preview: {
    width: '100%',
    minHeight: W(80),
    marginTop: W(24),
    borderRadius: W(40),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.pane,
  },
  words: { fontSize: W(26), lineHeight: W(38), textAlign: 'center', color: Palette.text },
}))
