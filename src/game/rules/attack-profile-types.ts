// The shapes of an attack profile: as written in the tables, and as handed to the fighter builder.
import type { ArchetypeId, Rhythm } from './data/archetypes';

/** The attack mechanics that a species is given. */
export type MechanicId =
  | 'ashburst'
  | 'barrage'
  | 'boomerang'
  | 'bubbletrio'
  | 'chain'
  | 'charge'
  | 'clawlunge'
  | 'combo'
  | 'crosslance'
  | 'crystalmine'
  | 'featherfield'
  | 'foxmine'
  | 'gallop'
  | 'gravwell'
  | 'gustfan'
  | 'halo'
  | 'howlecho'
  | 'icewall'
  | 'lavacharge'
  | 'markshot'
  | 'orbitburst'
  | 'pounce'
  | 'pressure'
  | 'puddle'
  | 'quillring'
  | 'rearlance'
  | 'ricochetclaw'
  | 'riptide'
  | 'rootline'
  | 'sawboomerang'
  | 'shotgun'
  | 'sparkbounce'
  | 'split'
  | 'sporemine'
  | 'starcluster'
  | 'surge'
  | 'swoop'
  | 'talonbounce'
  | 'tetherlash'
  | 'thornmine'
  | 'thornwall'
  | 'tidepair'
  | 'veilcurtain'
  | 'venomlink';

/** The numeric tuning keys that some species sets. */
type TuningKey =
  | 'ang'
  | 'arc'
  | 'bloomDmg'
  | 'bloomLife'
  | 'bloomR'
  | 'bonus'
  | 'bounces'
  | 'burst'
  | 'childDecel'
  | 'childDmg'
  | 'childLife'
  | 'childMul'
  | 'childSpd'
  | 'clawR'
  | 'collapse'
  | 'crossAt'
  | 'curve'
  | 'curveT'
  | 'd0'
  | 'decel'
  | 'delay'
  | 'dist'
  | 'dmgMul'
  | 'dps'
  | 'echoDmg'
  | 'echoSpd'
  | 'fan'
  | 'gap'
  | 'hold'
  | 'hover'
  | 'kidDmg'
  | 'kidR'
  | 'kids'
  | 'launchSpd'
  | 'len'
  | 'life'
  | 'lifeMul'
  | 'linger'
  | 'lunge'
  | 'mark'
  | 'mergeAt'
  | 'n'
  | 'nodeDmg'
  | 'nodeLife'
  | 'nodeR'
  | 'off'
  | 'orbitSpd'
  | 'poolLife'
  | 'poolR'
  | 'r'
  | 'radius'
  | 'rearDmg'
  | 'rearReach'
  | 'recovery'
  | 'retMul'
  | 'selfSlow'
  | 'slow'
  | 'spd'
  | 'splitAt'
  | 'spread'
  | 'stagger'
  | 'step'
  | 't'
  | 'waveDmg'
  | 'waveR'
  | 'waveSpd'
  | 'windup'
  | 'wireDmg'
  | 'wireSlow';

/** Tuning of a mechanic; its handler has a default for every missing key. Shared by all fighters of a species. */
export interface StarParams extends Readonly<Partial<Record<TuningKey, number>>> {
  readonly shape?: string;
  readonly spds?: readonly number[];
}

interface ProfileExtras {
  /** Absolute range; wins over `rangeMult`. */
  range?: number;
  starParams?: StarParams;
  /** Distance from which bots like to attack. */
  botReach?: number;
  /** Hit radius of combo swipes. */
  swipeHitR?: number;
  /** Share of damage shrugged off just after a melee action. */
  grit?: number;
  gritPierce?: number;
  /** Share of damage reflected onto a brawler. */
  thorns?: number;
  chargeDur?: number;
  chargeTurn?: number;
  edgeResist?: number;
  speedMult?: number;
}

/** A row of the tables: what it leaves out comes from its archetype. */
export interface ProfileEntry extends Partial<Rhythm>, ProfileExtras {
  archetype: ArchetypeId;
  mechanic?: MechanicId;
}

export interface AttackProfile extends Rhythm, ProfileExtras {
  archetype: ArchetypeId;
  mechanic: MechanicId | null;
}
