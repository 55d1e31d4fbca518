import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { observer } from '../../../look/observer'
import type { Creations } from '../Creations'
import { ChoiceLabel, CreationSheet, OrderButton } from './CreationSheet'
import { DeleteBar, LiftedPhoto, PhotoStrip } from './PhotoStrip'
import { diamondsText, FilmLength } from './RoleSelfieSheet'
import { usePhotoDrag } from './usePhotoDrag'

/** Orders a film of role and user together: choice of portrait and length. */
export const UserPhotoPicker = observer(function UserPhotoPicker({ creations }: { creations: Creations }) {
  const { pictures, studio } = creations
  const drag = usePhotoDrag(photoId => background(studio.onDeleteUserPhoto(photoId), 'delete a portrait'))
  const isBusy = pictures.userPhotoSubmitting
  return (
    <CreationSheet
      testID="UserPhotoPicker"
      isVisible={pictures.showUserPhotoPicker}
      title={t('chat.user_photo_picker.title')}
      isBusy={isBusy}
      isStill={drag.lifted !== undefined}
      over={<DeleteBar drag={drag} />}
      overlay={<LiftedPhoto drag={drag} />}
      order={
        <OrderButton
          price={pictures.groupPhotoPrice}
          onRetry={creations.prices.generateDiamondCostLoading ? undefined : creations.askForPrices}
          isBusy={isBusy}
          isDisabled={!studio.selectedUserPhotoId}
          balance={diamondsText()}
          onPress={() => background(pictures.onGenerateTogether(), 'order a picture together')}
        />
      }
      onClose={pictures.closeUserPhotoPicker}
    >
      <ChoiceLabel>{t('chat.short_drama.label.my_image')}</ChoiceLabel>
      <PhotoStrip creations={creations} drag={drag} isBusy={isBusy} />
      <FilmLength creations={creations} isBusy={isBusy} />
    </CreationSheet>
  )
})
