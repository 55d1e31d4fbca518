import { useEffect, useState } from 'react'
import { Image, StyleSheet } from 'react-native'
import { LatestTask } from '../../../../core/LatestTask'
import { t } from '../../../../i18n/KeyedI18n'
import { localPhotos } from '../../../../native/pictures/localPhotos'
import { PanelNotice, PanelRing } from '../PanelNotice'

interface LocalPhotoImageProps {
  photo: { id?: string; uri?: string; version?: string | number }
}

/** The thumbnail of a photo in the phone's library. */
export function LocalPhotoImage({ photo: { id = '', uri, version } }: LocalPhotoImageProps) {
  const [thumbnail, setThumbnail] = useState<string>()
  const [hasFailed, setFailed] = useState(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: any of them means another picture
  useEffect(() => {
    setThumbnail(undefined)
    setFailed(false)
    const asking = new LatestTask()
    asking.run(() => localPhotos.getLocalPhotoThumbnail(id), setThumbnail).catch(() => setFailed(true))
    return asking.cancel
  }, [id, uri, version])
  if (hasFailed) return <PanelNotice text={t('chat.album.image_load_failed')} />
  if (!thumbnail) return <PanelRing />
  return (
    <Image
      accessibilityIgnoresInvertColors
      source={{ uri: thumbnail }}
      resizeMode="cover"
      style={StyleSheet.absoluteFill}
      onError={() => setFailed(true)}
    />
  )
}
