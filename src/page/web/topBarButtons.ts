import download from '../../assets/common/icon_download.png'
import { t } from '../../i18n/KeyedI18n'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import type { BarButton } from '../../navigation/toolkit/PageOptions'

const BUTTONS = {
  back: { icon: Res.icon.back, text: 'common.btn.return' },
  close: { icon: Res.icon.close, text: 'common.title.cancel' },
  saveImage: { icon: download, text: 'webPage.btn.save_image' },
} as const

/** Returns dark buttons: the top bar of web pages is white. */
export const buttonsOf = (...ids: (keyof typeof BUTTONS)[]): BarButton[] =>
  ids.map(id => ({ id, icon: BUTTONS[id].icon, text: t(BUTTONS[id].text), color: Palette.dark }))
