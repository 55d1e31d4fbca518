import type { Table } from './languages'

export const common = {
  'common.btn.ok': { en: 'OK', cn: '确定', tw: '確定', es: 'Aceptar', ja: 'OK', ko: '확인' },
  'common.title.cancel': {
    en: 'Cancel',
    cn: '取消',
    tw: '取消',
    es: 'Cancelar',
    ja: 'キャンセル',
    ko: '취소',
  },
} satisfies Table
