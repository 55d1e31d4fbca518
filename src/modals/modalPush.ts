import { OVERLAY, Router } from '../navigation/Router'

/**
 * Returns a function that opens a registered modal over the current screen. Each call gets its own component id, so
 * several can be open.
 */
export function modalPush<Props extends object>(modalName: string) {
  let count = 0
  return (props: Props) => {
    count++
    return Router.runShowModalAction({
      pageName: modalName,
      componentId: `${modalName}_${count}`,
      navigationOptions: OVERLAY,
      ...props,
    })
  }
}
