export interface DeliveryAddress {
  receiverName: string
  receiverPhone: string
  /** Province, city and district, separated by blanks. */
  region: string
  detailAddress: string
  province: string
  city: string
  area: string
}
