import { createHash } from 'node:crypto'
import { HOUR } from '../src/core/time'
import type { HomeRole, Storyboard } from '../src/page/chat/frames'
import { Files } from './Files'
import type { Person } from './Records'
import { isExpired, isOwned, roundsWith } from './Ties'
import { Viewpoint } from './Viewpoint'
import type { Poster, Role, Scene, World } from './world/types'

/** Milliseconds until a role changes its scene; the app shows a countdown. */
const SCENE_LASTS = 3 * HOUR

const FIRST_DOUBLE = 5001

type SceneData = NonNullable<Storyboard['data']>

/** The world's roles in the form that the API returns: with URLs, in the user's language. */
export class Cast {
  readonly files: Files
  readonly #world: World
  readonly #newcomers: () => Role[]
  /** Copies of the world's roles, for tests with more roles than the world has. */
  readonly #doubles: Role[] = []

  /** @param newcomers returns the published roles of users */
  constructor(world: World, newcomers: () => Role[] = () => []) {
    this.#world = world
    this.#newcomers = newcomers
    this.files = new Files(world.media)
  }

  get roles(): Role[] {
    return [...this.#world.roles, ...(this.#world.neighbours ?? []), ...this.#newcomers(), ...this.#doubles]
  }

  /** Finds a role by its id or character number. */
  find(name: unknown): Role | undefined {
    return this.roles.find(({ id, characterNo }) => String(id) === String(name) || characterNo === name)
  }

  /** The first free role, which every new phone starts with. */
  get first(): Role {
    const role = this.roles.find(({ expired, locked }) => !expired && !locked)
    if (!role) throw new Error('The world has no role to talk to')
    return role
  }

  /** Returns the URL of a file: uploads have a path of their own, files of the world are below `/media`. */
  address = (file: string, { origin }: Viewpoint): string =>
    file.startsWith('/') ? origin + file : `${origin}/media/${file}`

  /** Returns the roles on the user's home screen. Guests and new users don't see roles whose trial has ended. */
  atHome = (person: Person): Role[] =>
    this.roles.filter(
      role =>
        isOwned(person, role) &&
        !person.hidden.includes(role.id) &&
        !(isExpired(person, role) && (person.isGuest || person.isNew)),
    )

  /** Returns the first role on the user's home screen that can speak with them. */
  usable = (person: Person): Role | undefined => this.atHome(person).find(role => !isExpired(person, role))

  /**
   * Unlocks copies of the world's roles until the user has `count` roles. Each copy has a URL of its own for its
   * avatar, so that caches treat them as different pictures.
   */
  fillHome(person: Person, count: number) {
    const { roles } = this.#world
    while (this.atHome(person).length < count) {
      const owned = this.#doubles.filter(double => isOwned(person, double)).length
      const id = FIRST_DOUBLE + owned
      const role = roles[owned % roles.length]!
      // Resolves to the same file.
      const avatar = `${id}%2F..%2F${role.pictures.avatar}`
      this.#doubles[owned] ??= {
        ...role,
        id,
        characterNo: `C${id}`,
        pictures: { ...role.pictures, avatar },
        expired: false,
        locked: true,
      }
      person.unlocked.push(id)
    }
  }

  #homeRole = (person: Person, role: Role, view: Viewpoint): HomeRole & Record<string, unknown> => ({
    roleId: role.id,
    characterNo: role.characterNo,
    characterName: view.read(role.name),
    roleStatus: isExpired(person, role) ? 2 : 1,
    avatarImageUrl: this.address(role.pictures.avatar, view),
    appImageUrl: this.address(role.pictures.portrait, view),
    characterTransparentImageUrl: this.address(role.pictures.cutout, view),
    visualClothingUrl: this.address(this.#outfit(person, role).cutout, view),
    likingDegree: this.liking(person, role),
    gender: role.gender === 'male' ? 1 : 2,
    privateStatus: 1,
    exactAge: role.age,
    characterDescription: view.read(role.persona),
    shortDesc: view.read(role.shortDesc),
    imageStyle: JSON.stringify({ hex: role.color }),
  })

  /** Returns the home screen's roles, the active one first. */
  homeRoles = (person: Person, view: Viewpoint) => {
    const isFirst = ({ id }: Role) => Number(id === person.role)
    const roles = this.atHome(person).sort((one, other) => isFirst(other) - isFirst(one))
    return roles.map(role => this.#homeRole(person, role, view))
  }

  /** Returns the level of affection, which rises every ten rounds. */
  liking(person: Person, role: Role) {
    const rounds = roundsWith(person, role)
    const currentLevel = 1 + Math.floor(rounds / 10)
    return { currentLevel, likingDegreeValue: (rounds % 10) * 10, maxLikingDegree: 100 }
  }

  /** Returns the role's current scene; enters the next one if its time is over. */
  scene(person: Person, role: Role): Scene {
    const place = person.scenes[role.id]
    const scene = role.scenes.find(({ id }) => id === place?.id)
    if (!place || !scene) return this.enter(person, role, role.scenes[0]!)
    return place.until > Date.now() ? scene : this.enter(person, role, this.nextScene(role, scene))
  }

  nextScene = (role: Role, scene: Scene): Scene =>
    role.scenes[(role.scenes.indexOf(scene) + 1) % role.scenes.length]!

  enter(person: Person, role: Role, scene: Scene): Scene {
    person.scenes[role.id] = { id: scene.id, until: Date.now() + SCENE_LASTS }
    return scene
  }

  storyboard(person: Person, role: Role, view: Viewpoint): SceneData {
    const scene = this.scene(person, role)
    const { backgroundDetail, cgDetails, dialog } = scene.data
    const clip = <Clip extends { anim?: string }>(given: Clip) => ({
      ...given,
      anim: this.address(given.anim ?? '', view),
      animMD5: this.files.md5(given.anim ?? ''),
    })
    return {
      roleId: role.id,
      cloth: scene.outfit,
      uniId: `${role.folder}-${scene.id}`,
      scheduleId: `${role.id}-${person.scenes[role.id]!.until}`,
      shortDesc: view.read(scene.shortDesc),
      description: view.read(scene.description),
      endTime: person.scenes[role.id]!.until,
      backgroundDetail: backgroundDetail?.background
        ? {
            background: this.address(backgroundDetail.background, view),
            backgroundMD5: this.files.md5(backgroundDetail.background),
          }
        : undefined,
      cgDetails: cgDetails?.map(detail => ({
        ...clip(detail),
        videos: detail.videos?.map(video => ({
          ...video,
          url: this.address(video.url, view),
          md5: this.files.md5(video.url),
        })),
      })),
      dialog: {
        ...dialog,
        animationGroups: dialog?.animationGroups?.map(group => ({
          ...group,
          animations: group.animations?.map(clip),
        })),
      },
    }
  }

  /** Returns a hash of the scene. The phone sends it back, and only gets the scene if it has changed. */
  receipt(person: Person, role: Role, view: Viewpoint): string {
    // Without the origin: the hash must not depend on the address at which the phone reaches the sandbox.
    const scene = JSON.stringify([
      person.id,
      this.storyboard(person, role, new Viewpoint('', view.languageTag)),
    ])
    return createHash('md5').update(scene).digest('hex')
  }

  /** Returns the outfits with the field names of the detail page, the wardrobe and the outfit interaction. */
  outfits = (role: Role, view: Viewpoint) =>
    role.outfits.map(({ id, name, cutout, interaction }) => ({
      id,
      clothId: id,
      clothNo: String(id),
      clothName: view.read(name),
      imageUrl: this.address(cutout, view),
      showImageUrl: this.address(cutout, view),
      transparentImageUrl: this.address(cutout, view),
      interaction: interaction && this.#addressed(interaction, view),
    }))

  #outfit(person: Person, role: Role) {
    const worn = role.scenes.find(({ id }) => id === person.scenes[role.id]?.id)?.outfit
    return role.outfits.find(({ id }) => id === worn) ?? role.outfits[0]!
  }

  /** Returns a copy with URLs in every `…Url` field, and texts in the user's language. */
  #addressed(value: unknown, view: Viewpoint): unknown {
    return JSON.parse(JSON.stringify(value), (key, inner) => {
      if (key.endsWith('Url') && typeof inner === 'string') return this.address(inner, view)
      const isTexts = typeof inner === 'object' && inner !== null && 'en' in inner && 'zh' in inner
      return isTexts ? view.read(inner) : inner
    })
  }

  /** Returns the URL of a picture that belongs to no role, in the user's language if there is such a version. */
  poster(name: Poster, view: Viewpoint): string | undefined {
    const file = this.#world.posters?.[name]
    const language = view.read({ en: '', zh: '-zh', es: '-es', ja: '-ja', ko: '-ko' })
    const written = file?.replace('.webp', `${language}.webp`)
    return file && this.address(written && this.files.find(written) ? written : file, view)
  }
}
