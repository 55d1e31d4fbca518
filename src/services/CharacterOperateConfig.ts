import { ApiClient } from './requests/ApiClient'

/** The price of one operation, in diamonds. */
interface OperateConfigItem {
  key: string
  diamondValue: number
}

/** What everything costs that is made to order: roles, their outfits and pictures. */
export const CharacterOperateConfig = {
  async requestConfigs(): Promise<OperateConfigItem[]> {
    const { data } = await ApiClient.doPostRequest<OperateConfigItem[]>(
      '/api/character/queryCharacterOperateConfigList',
    )
    return Array.isArray(data) ? data : []
  },
}
