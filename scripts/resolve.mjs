// Lets Node import TypeScript files without their extension.
import { registerHooks } from 'node:module'

registerHooks({
  resolve(name, context, next) {
    try {
      return next(name, context)
    } catch (error) {
      if (!name.startsWith('.')) throw error
      return next(`${name}.ts`, context)
    }
  },
})
