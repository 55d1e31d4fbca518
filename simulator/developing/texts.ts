import { getLayoutScaleWidth, setLayoutScaleWidth } from '../../src/look/LayoutScale'

export * from '../../src/i18n/texts'

declare const module: { hot: { accept(done: () => void): void } }

// Shows changed texts without a restart: a tiny change of the layout width makes all components render again.
module.hot.accept(() => setLayoutScaleWidth(getLayoutScaleWidth() + 1e-6))
