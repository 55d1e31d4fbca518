import { useEffect, useEffectEvent, useState } from 'react'
import { View } from 'react-native'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import { files } from '../../native/files/files'
import { PermissionManager } from '../../services/PermissionManager'
import { FileUtil } from '../../services/saved/FileUtil'
import { Text } from '../basic/Text'
import { ProgressRing } from '../ProgressRing'
import { DialogClose } from './DialogParts'
import { FileDownload } from './FileDownload'
import { ModalCard } from './ModalCard'
import { useDialog } from './useDialog'

interface DownloadFileModalProps {
  /** Address of a video. */
  fileUrl?: string
  title?: string
  content?: string
  /** Fires after the dialog has closed, whether the file was saved or not. */
  onClose?: () => void
}

const host = {
  files,
  maySave: () => PermissionManager.checkMediaSavePermission(),
  save: FileUtil.saveToPhotoLibrary,
}

/** Saves a video to the phone's gallery, shows the progress and closes by itself. */
export const DownloadFileModal = ({
  visible = false,
  ...card
}: DownloadFileModalProps & { visible?: boolean }) => (visible ? <DownloadCard {...card} /> : null)

const DownloadCard = observer(({ fileUrl, title, content, onClose }: DownloadFileModalProps) => {
  const { modal, hideThen } = useDialog()
  const [download] = useState(() => new FileDownload(host))
  const leave = hideThen(onClose)
  const finish = useEffectEvent(leave)
  useEffect(() => {
    if (!fileUrl) return
    background(download.start(fileUrl, finish), 'a download')
    return download.stop
  }, [fileUrl, download])

  const { part, written } = download
  const close = () => {
    download.stop()
    leave()
  }
  return (
    <ModalCard
      ref={modal}
      testID="DownloadFileModal"
      title={title}
      width={630}
      backdropColor={Palette.backdrop}
      style={styles.card}
      onBackPress={close}
    >
      {!!content && <Text style={styles.content}>{content}</Text>}
      {part < 1 && (
        <View style={styles.row}>
          <ProgressRing part={part} size={W(64)} width={W(8)} />
          <Text style={styles.progress}>
            {t('downloadFileModal.text.download_progress_downloadsize_mb_downlo', {
              values: {
                downloadSize: (written / 1024 / 1024).toFixed(2),
                downloadProgress: Math.floor(part * 100),
              },
            })}
          </Text>
        </View>
      )}
      <DialogClose onPress={close} />
    </ModalCard>
  )
})

const styles = responsiveStyles(() => ({
  card: { minHeight: W(300) },
  content: {
    marginTop: W(20),
    fontSize: W(26),
    lineHeight: W(39),
    textAlign: 'center',
    color: Palette.dialogText,
  },
  row: { marginTop: W(40), flexDirection: 'row', alignItems: 'center', gap: W(24) },
  progress: { flexShrink: 1, fontSize: W(26), lineHeight: W(39), color: Palette.dialogText },
}))
