import { expect, test } from 'vitest'
import { standing } from './Figure'

const UPRIGHT = { width: 400, height: 800 }
const LYING = { width: 800, height: 400 }

test.each([
  [
    'small: its feet stay at the edge, the scene keeps its size',
    UPRIGHT,
    { zoom: 0.1, x: 0, y: 0 },
    [5 / 6, 0, 66.7, 1.1, 0],
  ],
  ['large: the scene grows along', UPRIGHT, { zoom: 9, x: 0, y: 0 }, [1.5, 0, 0, 1.65, 0]],
  ['pulled far down: it sinks, the scene stays', UPRIGHT, { zoom: 1, x: 0, y: 999 }, [1, 0, 240, 1.1, 0]],
  ['pulled aside: no edge is seen', UPRIGHT, { zoom: 1, x: -999, y: 0 }, [1, -200, 0, 1.1, 0]],
  ['lying: the head stays at the upper edge', LYING, { zoom: 0, x: 99, y: 99 }, [0.5, 0, -100, 1.1, 0]],
])('%s', (_name, screen, wish, [scale, x, y, sceneScale, sceneY]) => {
  const { figure, scene } = standing(screen, 800, wish)
  expect(figure.scale).toBeCloseTo(scale!)
  expect([figure.x, Math.round(10 * figure.y) / 10]).toEqual([x, y])
  expect([scene.scale, scene.y]).toEqual([expect.closeTo(sceneScale!), sceneY])
})
