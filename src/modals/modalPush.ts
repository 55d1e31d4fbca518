import { OVERLAY, Router } from '../navigation/Router'

/** Opens a registered modal over the current screen, as often as it is asked for: each has an id of its own. */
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
