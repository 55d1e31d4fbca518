import type { Intent } from './types'

// Weights of the topics of a message; the role's reply answers the highest ones.

/** Feelings weigh most; small talk only counts if there is nothing else. */
export const WEIGHTS: Partial<Record<Intent, number>> = {
  danger: 20,
  photo: 8,
  insult: 6,
  real: 5.5,
  sad: 5,
  flirt: 4.7,
  hug: 4.65,
  cheer: 4.62,
  happy: 4.6,
  poem: 4.52,
  courage: 4.5,
  task: 4.41,
  angry: 4.4,
  sing: 4.4,
  senses: 4.38,
  phone: 4.37,
  terms: 4.36,
  app: 4.35,
  memory: 4.3,
  hungry: 4.3,
  cold: 4.28,
  sleep: 4.26,
  bye: 4.25,
  tired: 4.22,
  age: 4.01,
  who: 4,
  praise: 3.5,
  how: 3.5,
  given: 3.1,
  thanks: 3,
  sorry: 3,
  done: 2.9,
  here: 2.8,
  joke: 2.6,
  story: 2.5,
  game: 2.5,
  bored: 2.4,
  hobby: 2.3,
  pastime: 2.2,
  advice: 2.15,
  favour: 2.145,
  favourite: 2.14,
  ending: 2.13,
  name: 2.1,
  well: 2.05,
  hello: 2,
  pardon: 1.6,
  trouble: 1.5,
  really: 1.4,
  silly: 1.7,
  opinion: 1.36,
  ever: 1.34,
  have: 1.33,
  able: 1.32,
  like: 1.31,
  listen: 1.3,
  habit: 1.25,
  you: 1.2,
  guess: 1.15,
  laugh: 1.1,
  question: 1,
  nice: 0.97,
  no: 0.95,
  unsure: 0.85,
  yes: 0.8,
  answer: 0.75,
  silence: 0.7,
}
/** Weight of "yes" after a request for an outfit or photo; higher than the topics that the outfit's name suggests. */
export const WISH_WEIGHT = 9
/** Weight of "favour" in that case, whose lines ("Gladly") fit best. */
export const FAVOUR_WEIGHT = 10
/** Related intents, used once the role has no unused line for the first one. */
export const NEAREST: Partial<Record<Intent, Intent>> = {
  danger: 'sad',
  sleep: 'bye',
  favour: 'yes',
  favourite: 'you',
  like: 'habit',
  ever: 'habit',
  able: 'habit',
  have: 'habit',
  habit: 'you',
  silly: 'opinion',
  opinion: 'guess',
  guess: 'question',
  question: 'pardon',
  insult: 'no',
  age: 'who',
  who: 'age',
  hobby: 'you',
  pastime: 'nice',
  poem: 'sing',
  cheer: 'praise',
  task: 'advice',
  hug: 'praise',
  given: 'thanks',
  senses: 'app',
  phone: 'app',
  sing: 'bored',
  story: 'bored',
  joke: 'bored',
  game: 'bored',
  memory: 'pardon',
  terms: 'app',
  laugh: 'yes',
  really: 'yes',
}
export const INTEREST_WEIGHT = 2.35
/** Weight of an interest that a long message only mentions. */
export const NAMED_WEIGHT = 0.5
/** Difference in weight between two interests, so that a role prefers the first ones. */
export const LIKES_LESS = 0.01
/** Weight of a mood after a short answer: "yeah" after words of comfort asks for more of them. */
export const LASTING_WEIGHT = 0.9
/** Weights of lines that always fit, for messages without a known topic. */
export const SMALL_TALK = { any: 0.1, listen: 0.05, bored: 0.02, how: 0.01 }
export const OWN_INTEREST = 0.03
