/** Where a badge is sent to. */
export interface DeliveryAddress {
  receiverName: string
  receiverPhone: string
  /** Province, city and district, as they were chosen. */
  region: string
  detailAddress: string
  province: string
  city: string
  area: string
}
