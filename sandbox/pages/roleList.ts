/** Name, gender, occupation, description. */
const ROLES = [
  ['Ada', 2, 'Clockmaker', 'Ada repairs clocks that run backwards. She is patient, and late for everything.'],
  ['Bo', 1, 'Ferryman', 'Bo rows people across the lake at night. He hums, and never asks why they go.'],
  ['Ivy', 2, 'Gardener', 'Ivy grows herbs on a roof. She talks to them, and they seem to listen.'],
  ['Cole', 1, 'Baker', 'Cole bakes bread before anybody is awake. His jokes are older than his oven.'],
  ['Dara', 2, 'Pilot', 'Dara flies mail to islands. She knows every cloud by its bad habits.'],
  ['Emil', 1, 'Teacher', 'Emil teaches geography with a bag of stones. Each one is a country.'],
  ['Faye', 2, 'Dancer', 'Faye dances on market squares. When it rains, she dances a little faster.'],
  ['Gus', 1, 'Locksmith', 'Gus opens doors for those who lost their keys, and waits until the light is on.'],
  ['Hope', 2, 'Nurse', 'Hope works nights. She remembers how everybody takes their tea.'],
  ['Ilan', 1, 'Painter', 'Ilan paints shop signs. He hides a small bird in each of them.'],
  ['June', 2, 'Sailor', 'June came ashore for a week, four years ago. Her bag is still packed.'],
  [
    'Kit',
    1,
    'Chimney sweep',
    'Kit knows the town from above. He waves at windows, and mostly they wave back.',
  ],
] as const
/** Neighbours whose pictures are used, in the order of `ROLES`. */
const FACES = 'wren rowan juno anders nadia marlo odette elias hana ivo viola bruno'.split(' ')
/** Faulty on purpose: one has no picture, the other no outfit. */
const [FACELESS, BARE] = [3, 8]
/** This role has a voice sample, taken from a film. */
const SPEAKER = 0

/** Returns a list for the batch creation of roles. */
export const roleList = (origin: string) =>
  ROLES.map(([name, gender, occupation, story], index) => ({
    name,
    referenceImage: index === FACELESS ? '' : `${origin}/media/neighbours/${FACES[index]}/cutout.webp`,
    ...(index === SPEAKER && { voiceSampleUrl: `${origin}/media/girl/moments/drama-upright.mp4` }),
    clothings:
      index === BARE ? [] : [{ clothingName: 'Every day', clothingDesc: `What a ${occupation} wears` }],
    answers: {
      appearanceSetting_gender: gender,
      creativeMode: 2,
      characterProfileCustom_nameCustom: name,
      characterProfileCustom_ageCustom: String(24 + index),
      characterProfileCustom_occupationCustom: occupation,
      characterProfileCustom_roleSetting: story,
      authorNote: story.split('. ')[0],
    },
  }))
