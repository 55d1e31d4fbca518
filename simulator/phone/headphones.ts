/*
 * Shares one emitter, whose single event, `pulledOut`, carries no data.
 */
import { Emitter } from '../../src/core/Emitter'

export const headphones = new Emitter<{ pulledOut: [] }>()
