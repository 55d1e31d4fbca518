import { observer } from 'mobx-react-lite'
import { background } from '../../../../core/background'
import { t } from '../../../../i18n/KeyedI18n'
import type { ChatVM } from '../../ChatVM'
import { ChoiceLabel, CreationSheet, OrderButton } from './CreationSheet'
import { CarriedPhoto, PhotoStrip } from './PhotoStrip'
import { diamondsText, FilmLength } from './RoleSelfieSheet'
import { usePhotoDrag } from './usePhotoDrag'

/** A film of the two together: with which portrait of the user, and how long. */
export const UserPhotoPicker = observer(function UserPhotoPicker({ chat }: { chat: ChatVM }) {
  const { creations } = chat.model
  const { pictures, studio } = chat.creations
  const drag = usePhotoDrag(photoId => background(studio.onDeleteUserPhoto(photoId), 'delete a portrait'))
  const isBusy = creations.userPhotoSubmitting
  return (
    <CreationSheet
      testID="UserPhotoPicker"
      isVisible={creations.showUserPhotoPicker}
      title={t('chat.user_photo_picker.title')}
      isBusy={isBusy}
      isStill={drag.lifted !== undefined}
      over={<CarriedPhoto drag={drag} />}
      onClose={pictures.closeUserPhotoPicker}
    >
      <ChoiceLabel>{t('chat.short_drama.label.my_image')}</ChoiceLabel>
      <PhotoStrip chat={chat} drag={drag} isBusy={isBusy} />
      <FilmLength chat={chat} isBusy={isBusy} />
      <OrderButton
        price={pictures.groupPhotoPrice}
        isBusy={isBusy}
        isDisabled={!creations.selectedUserPhotoId}
        balance={diamondsText()}
        onPress={() => background(pictures.onGenerateTogether(), 'order a picture together')}
      />
    </CreationSheet>
  )
})
