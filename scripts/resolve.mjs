// Lets Node import the project's TypeScript as everybody writes it: without file endings.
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
