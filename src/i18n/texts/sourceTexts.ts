import type { SourceTable } from './languages'

export const sourceTexts: SourceTable = {
  男: { en: 'Male', tw: '男', es: 'Hombre', ja: '男性', ko: '남성' },
  女: { en: 'Female', tw: '女', es: 'Mujer', ja: '女性', ko: '여성' },
}
