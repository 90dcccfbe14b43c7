// Every shot in a match. Like fighters, shots carry all fields: 0, false and null mean "not this kind of shot".
import type { ChainState, LinkPlan } from './second';

/** Names the follow-up that runs after a hit. */
export type MechanicTag = 'combo' | 'combo3' | 'charge' | 'surge' | 'chain' | 'venom' | 'spore' | 'shotgun';

interface Core {
  id: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  dmg: number;
  type: string;
  r: number;
  /** Seconds of flight left. */
  life: number;
  shape: string;
  /** Against fighters the shot reaches max(r, hitR). */
  hitR: number;
  /** Changes when the shot is reflected. */
  ownerIdx: number;
  dead: boolean;
}

interface Passage {
  bounces: number;
  pierce: boolean;
  pierced: number[] | null;
  pierceCap: number;
  /** Passes over obstacles. */
  noBlock: boolean;
  /** Volley id: a fighter or crate is hit once per volley. */
  stompVol: number;
  /** Neither moves nor hits; only its life runs down. */
  markerOnly: boolean;
  armT: number;
  /** For presenters: arming time at creation, angle and place of a root in its line. */
  arm0: number;
  rootA: number;
  rootI: number;
  reflectR: number;
  reflected: boolean;
  crateDone: boolean;
  /** Obstacle indices that this wave or super shot has damaged. */
  crateHits: number[] | null;
}

interface OnHit {
  poison: boolean;
  burnOnHit: number;
  stunOnHit: number;
  slowOnHit: number;
  frozenOnHit: number;
  wetOnHit: boolean;
  markOnHit: number;
  markBonus: number;
  /** Uses up its owner's mark, as every shot of the shape "super" does. */
  popsMark: boolean;
  tetherLen: number;
  tetherT: number;
  tetherDps: number;
  kbDist: number;
  noKb: boolean;
  noCharge: boolean;
  /** Damage falls with age, over `maxLife`. */
  falloff: boolean;
  maxLife: number;
  /** Damage grows with age, over `inkMaxLife`. */
  inkShot: boolean;
  inkMaxLife: number;
  link: LinkPlan | null;
  chain: ChainState | null;
  /** A mirror post has turned it once; ids of the minions it has pierced. */
  refl: boolean;
  mnHit: number[] | null;
}

interface FollowUp {
  mech: MechanicTag | null;
  chainLeft: number;
  chainBase: number;
  chainMult: number;
  chainHit: number[] | null;
  venomMark: number;
  venomBurst: number;
  sporeN: number;
  sporeDmg: number;
  sporeLife: number;
  volley: number;
  seedlineSeg1: boolean;
  seg2Angle: number;
  seg2Dmg: number;
}

/** A wave hits each fighter once for a fixed amount and never dies by hitting. */
interface Wave {
  wave: boolean;
  waveHit: number[] | null;
  waveBase: number;
  waveBaseVsFire: number;
  waveKnock: boolean;
  wet: number;
}

interface Growth {
  dustShot: boolean;
  dustMaxLife: number;
  waveShot: boolean;
  waveMaxLife: number;
  waveMaxR: number;
  thornGrow: boolean;
  thornMinR: number;
  thornMaxR: number;
  thornMaxLife: number;
}

interface Lob {
  basicMeteor: boolean;
  meteGrav: number;
  /** Damage and radius of the landing. */
  meteDmg: number;
  meterR: number;
  useHeightArc: boolean;
  meteH: number;
  meteVH: number;
  /** Hits nothing in flight. */
  airOnly: boolean;
  /** Hits nothing in flight and lands at (lx, ly) when its life ends. */
  landOnly: boolean;
  lx: number;
  ly: number;
}

interface Flight {
  decel: number;
  curve: number;
  curveT: number;
  curveEndA: number | null;
  followOwner: boolean;
  chargeOff: number;
  voidRift: boolean;
  /** Id of the partner shot, and where it was last seen. */
  wireTo: number;
  wireDmg: number;
  wireSlow: number;
  wx: number;
  wy: number;
  /** Match time of the wire's last hit, by fighter index. */
  wireHits: Record<number, number> | null;
}

interface Boomerang {
  boomer: boolean;
  boomSpd: number;
  boomOut: number;
  boomA: number;
  boomV: number;
  boomD: number;
  boomHover: number;
  hovered: boolean;
  hoverT: number;
  hoverClock: number;
  returning: boolean;
  retMul: number;
  turnMine: number;
}

interface Orbit {
  orbitShot: boolean;
  orbitAngle: number;
  orbitDir: number;
  orbitSpeed: number;
  orbitRadius: number;
  orbitCx: number;
  orbitCy: number;
  orbitBaseDmg: number;
  /** Key into `DuelState.hitLogs`, shared by the orbs of one attack; 0 for none. */
  sharedHitLog: number;
  quillT: number;
  quillA: number;
  quillSpd: number;
  haloT: number;
  haloBlast: number;
}

interface Offspring {
  splashOnDie: boolean;
  splashDmg: number;
  /** Splits in flight when this runs out. */
  splitT: number;
  splitN: number;
  splitArc: number;
  splitA0: number;
  ringA0: number | null;
  splitLife: number;
  splitDmg: number;
  splitR: number;
  splitBurn: number | null;
  splitPoison: boolean;
  splitShape: string;
  splitRift: boolean;
  splitPierce: boolean;
  splitDust: boolean;
  splitSpd: number;
  splitDecel: number;
  splitKeep: boolean;
  splitOnDie: boolean;
  splitSpread: number;
  splitPool: boolean;
  puddleOnDie: boolean;
  puddleR: number;
  puddleT: number;
  puddleDps: number;
  puddlePoison: boolean;
  puddleSlow: number;
  puddlePull: number;
  puddleBlast: number;
}

export interface Projectile
  extends Core,
    Passage,
    OnHit,
    FollowUp,
    Wave,
    Growth,
    Lob,
    Flight,
    Boomerang,
    Orbit,
    Offspring {}

/** Any field of the shot, and how it leaves its owner. */
export interface ShotOptions extends Partial<Projectile> {
  spd?: number;
  x0?: number;
  y0?: number;
  vx0?: number;
  vy0?: number;
  /** Mirror minions do not copy this shot. */
  noMirror?: boolean;
}
