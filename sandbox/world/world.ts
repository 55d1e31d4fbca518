// Until the roles are drawn: three paper lanterns.
export { tinyWorld as world } from '../testing/tinyWorld'
