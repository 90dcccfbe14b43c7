// Each species' basic attack: its rhythm, its mechanic and the mechanic's tuning. Pixels and seconds.
import type { ProfileEntry } from '../attack-profile-types';
import type { SpeciesId } from './species';

/** Used while star attacks are off; the other species take the archetype of their shot shape. */
// biome-ignore format: one line of rhythm a species
export const SPECIES_PROFILES: Readonly<Partial<Record<SpeciesId, ProfileEntry>>> = {
  blazelion: {
    archetype: 'brawler', mechanic: 'combo', range: 235, reload: 0.16, ammoMax: 3, refillSec: 1.5, dmgMult: 1.48, botReach: 220, speedMult: 1.1, swipeHitR: 26, grit: 0.25,
  },
  thornstag: {
    archetype: 'brawler', mechanic: 'charge', range: 205, reload: 0.3, ammoMax: 2, refillSec: 2.7, dmgMult: 3.3, botReach: 250, speedMult: 1.12, chargeDur: 0.28, thorns: 0.55,
  },
  boulderawk: {
    archetype: 'artillery', dmgMult: 1.2,
  },
  aquaserpent: {
    archetype: 'sniper', mechanic: 'surge', range: 420, reload: 0.22, ammoMax: 3, refillSec: 2, dmgMult: 0.97, botReach: 380, projSpeedMult: 1,
  },
  cinderfox: {
    archetype: 'skirmisher', mechanic: 'boomerang', range: 330, reload: 0.3, ammoMax: 2, refillSec: 2.2, dmgMult: 1.65, botReach: 300, projSpeedMult: 1,
  },
  voltfox: {
    archetype: 'skirmisher', mechanic: 'chain', range: 400, reload: 0.14, ammoMax: 3, refillSec: 2, dmgMult: 1, botReach: 370, projSpeedMult: 1,
  },
  irongrove: {
    archetype: 'brawler', botReach: 250,
  },
  stonegolem: {
    archetype: 'sprayer', mechanic: 'shotgun', range: 230, reload: 0.35, ammoMax: 2, refillSec: 2.4, dmgMult: 1, botReach: 200, projSpeedMult: 1, speedMult: 1.08,
  },
};

/** Used while star attacks are on. */
// biome-ignore format: one line of rhythm and one of tuning a species
export const STAR_PROFILES: Readonly<Record<SpeciesId, ProfileEntry>> = {
  blazelion: {
    archetype: 'brawler', mechanic: 'combo', range: 235, reload: 0.16, ammoMax: 3, refillSec: 1.5, dmgMult: 0.91, botReach: 220, projSpeedMult: 1, speedMult: 1.1, swipeHitR: 26, grit: 0.25,
  },
  aquaserpent: {
    archetype: 'sniper', mechanic: 'riptide', range: 420, reload: 0.3, ammoMax: 2, refillSec: 2.3, dmgMult: 1.06, botReach: 380, projSpeedMult: 1,
    starParams: { waveSpd: 0.6, waveDmg: 0.7, waveR: 38 },
  },
  thornstag: {
    archetype: 'controller', mechanic: 'rootline', range: 280, reload: 0.34, ammoMax: 2, refillSec: 2.6, dmgMult: 1.5, botReach: 230, projSpeedMult: 1,
    starParams: { n: 3, d0: 70, gap: 85, dmgMul: 0.8, r: 26, life: 2.5, slow: 1.4, linger: 1 },
  },
  voltfox: {
    archetype: 'skirmisher', mechanic: 'sparkbounce', range: 400, reload: 0.2, ammoMax: 3, refillSec: 2, dmgMult: 0.99, botReach: 370, projSpeedMult: 1,
    starParams: { bounces: 3, lifeMul: 2.6, dmgMul: 0.9 },
  },
  stonegolem: {
    archetype: 'sprayer', mechanic: 'shotgun', range: 230, reload: 0.35, ammoMax: 2, refillSec: 2.4, dmgMult: 0.48, botReach: 200, projSpeedMult: 1, speedMult: 1.08,
  },
  nightraven: {
    archetype: 'skirmisher', mechanic: 'swoop', range: 380, reload: 0.3, ammoMax: 3, refillSec: 2, dmgMult: 0.92, botReach: 330, projSpeedMult: 1,
    starParams: { off: 0.2, curve: 2.2, curveT: 0.4, splitAt: 0.4, n: 3, arc: 0.9, childMul: 0.55, dmgMul: 0.9 },
  },
  embergecko: {
    archetype: 'artillery', mechanic: 'puddle', range: 300, reload: 0.34, ammoMax: 2, refillSec: 2.4, dmgMult: 0.98, botReach: 270, projSpeedMult: 1,
  },
  frostbear: {
    archetype: 'controller', mechanic: 'icewall', range: 260, reload: 0.6, ammoMax: 2, refillSec: 2.8, dmgMult: 1.75, botReach: 200, projSpeedMult: 1,
    starParams: { dist: 150, gap: 62, r: 26, life: 2.2, slow: 1.3, dmgMul: 0.6 },
  },
  leafmantis: {
    archetype: 'sniper', mechanic: 'sawboomerang', range: 330, reload: 0.34, ammoMax: 2, refillSec: 2.2, dmgMult: 0.97, botReach: 300, projSpeedMult: 1,
    starParams: { hover: 0.5 },
  },
  cryswolf: {
    archetype: 'sprayer', mechanic: 'howlecho', range: 280, reload: 0.45, ammoMax: 2, refillSec: 2.4, dmgMult: 1.07, botReach: 250, projSpeedMult: 1,
    starParams: { n: 2, echoSpd: 0.7, echoDmg: 0.45 },
  },
  shadowpanther: {
    archetype: 'brawler', mechanic: 'pounce', range: 280, reload: 0.45, ammoMax: 2, refillSec: 2.4, dmgMult: 3.36, botReach: 230, projSpeedMult: 1,
    starParams: { lunge: 140, poolR: 30, poolLife: 1.6, slow: 1.2, dmgMul: 1.4, windup: 0.25, recovery: 0.35, clawR: 35 },
  },
  celestdragon: {
    archetype: 'artillery', mechanic: 'starcluster', reload: 0.7, ammoMax: 2, refillSec: 2.8, dmgMult: 0.62, botReach: 340, projSpeedMult: 1,
    starParams: { spread: 0.22, dmgMul: 0.5, r: 54 },
  },
  magmabull: {
    archetype: 'brawler', mechanic: 'lavacharge', range: 215, reload: 0.32, ammoMax: 2, refillSec: 2.8, dmgMult: 1.16, botReach: 250, projSpeedMult: 1, speedMult: 1.1, chargeDur: 0.3,
  },
  krakling: {
    archetype: 'controller', mechanic: 'tetherlash', range: 300, reload: 0.5, ammoMax: 2, refillSec: 2.6, dmgMult: 3.43, botReach: 260, projSpeedMult: 1,
    starParams: { shape: 'ink', r: 12, len: 150, t: 2.5, dps: 4, spd: 0.7, dmgMul: 0.9 },
  },
  steamdrake: {
    archetype: 'skirmisher', mechanic: 'markshot', range: 360, reload: 0.26, ammoMax: 3, refillSec: 2.1, dmgMult: 2.32, botReach: 330, projSpeedMult: 1,
    starParams: { shape: 'twin', t: 4, bonus: 0.6, dmgMul: 0.8 },
  },
  cinderfox: {
    archetype: 'skirmisher', mechanic: 'foxmine', range: 330, reload: 0.3, ammoMax: 2, refillSec: 2.2, dmgMult: 1.09, botReach: 300, projSpeedMult: 1,
  },
  boltpyrax: {
    archetype: 'sniper', mechanic: 'rearlance', range: 380, reload: 0.36, ammoMax: 2, refillSec: 2.3, dmgMult: 1.28, botReach: 340, projSpeedMult: 1.1,
    starParams: { rearReach: 0.7, rearDmg: 0.6 },
  },
  lavabeast: {
    archetype: 'artillery', mechanic: 'split', range: 250, reload: 0.42, ammoMax: 2, refillSec: 2.8, dmgMult: 2.79, botReach: 220, projSpeedMult: 1, speedMult: 1.05,
  },
  ashpanther: {
    archetype: 'controller', mechanic: 'ashburst', range: 300, reload: 0.4, ammoMax: 2, refillSec: 2.6, dmgMult: 2.88, botReach: 260, projSpeedMult: 1,
    starParams: { delay: 0.55, n: 6, childSpd: 0.9, childLife: 1.8, childDecel: 2.2, dmgMul: 0.6 },
  },
  tidewolf: {
    archetype: 'sniper', mechanic: 'tidepair', range: 300, reload: 0.4, ammoMax: 2, refillSec: 2.4, dmgMult: 0.28, botReach: 280, projSpeedMult: 1,
    starParams: { waveSpd: 0.5, dmgMul: 0.6, waveR: 34 },
  },
  glacieraptor: {
    archetype: 'skirmisher', mechanic: 'ricochetclaw', range: 300, reload: 0.3, ammoMax: 2, refillSec: 2.2, dmgMult: 1.58, botReach: 260, projSpeedMult: 1, speedMult: 1.1,
    starParams: { bounces: 2, lifeMul: 2.2, dmgMul: 0.85 },
  },
  mudgolem: {
    archetype: 'artillery', mechanic: 'puddle', range: 280, reload: 0.44, ammoMax: 2, refillSec: 2.8, dmgMult: 1.77, botReach: 250, projSpeedMult: 1,
  },
  mistviper: {
    archetype: 'skirmisher', mechanic: 'venomlink', range: 340, reload: 0.26, ammoMax: 3, refillSec: 2, dmgMult: 0.36, botReach: 310, projSpeedMult: 1,
    starParams: { slow: 0.8, mark: 3, burst: 2.2 },
  },
  voltstag: {
    archetype: 'sniper', mechanic: 'markshot', range: 420, reload: 0.4, ammoMax: 2, refillSec: 2.3, dmgMult: 1.5, botReach: 380, projSpeedMult: 1,
    starParams: { shape: 'bolt', r: 5, t: 4, bonus: 0.6, spd: 4.5, dmgMul: 0.8 },
  },
  irongrove: {
    archetype: 'artillery', mechanic: 'thornwall', range: 190, reload: 0.7, ammoMax: 2, refillSec: 3, dmgMult: 0.84, botReach: 170, projSpeedMult: 1,
  },
  thornraven: {
    archetype: 'sprayer', mechanic: 'quillring', range: 300, reload: 0.5, ammoMax: 2, refillSec: 2.6, dmgMult: 0.16, botReach: 260, projSpeedMult: 1,
    starParams: { n: 6, radius: 2, hold: 0.5, stagger: 0.05, launchSpd: 1.3, dmgMul: 1, orbitSpd: 8, selfSlow: 0.6 },
  },
  boulderawk: {
    archetype: 'artillery', mechanic: 'barrage', range: 340, reload: 0.5, ammoMax: 2, refillSec: 3, dmgMult: 1.59, botReach: 310, projSpeedMult: 1,
  },
  voidwyrm: {
    archetype: 'controller', mechanic: 'gravwell', range: 300, reload: 0.5, ammoMax: 2, refillSec: 3, dmgMult: 2.54, botReach: 260, projSpeedMult: 1,
    starParams: { spd: 0.55, life: 2.6, decel: 1.2, dmgMul: 0.6, collapse: 1.4 },
  },
  gravemoth: {
    archetype: 'controller', mechanic: 'sporemine', range: 260, reload: 0.32, ammoMax: 3, refillSec: 2.3, dmgMult: 0.34, botReach: 230, projSpeedMult: 1,
    starParams: { spd: 0.7, life: 4, decel: 1.8, n: 4, childDmg: 0.7, childLife: 1.4 },
  },
  scorchtalon: {
    archetype: 'sniper', mechanic: 'talonbounce', range: 330, reload: 0.36, ammoMax: 2, refillSec: 2.4, dmgMult: 1.8, botReach: 300, projSpeedMult: 1.1,
  },
  thundermane: {
    archetype: 'brawler', mechanic: 'orbitburst', range: 200, reload: 0.5, ammoMax: 2, refillSec: 2.4, dmgMult: 4, botReach: 210, projSpeedMult: 1,
    starParams: { n: 4, hold: 0.7, radius: 2.4, kids: 3, childSpd: 0.9, childLife: 0.55, kidDmg: 0.7, kidR: 12 },
  },
  emberveil: {
    archetype: 'controller', mechanic: 'veilcurtain', range: 280, reload: 0.4, ammoMax: 2, refillSec: 2.6, dmgMult: 2.16, botReach: 240, projSpeedMult: 1,
    starParams: { spd: 0.65, spread: 0.3, mergeAt: 0.5, bloomR: 34, bloomLife: 2, bloomDmg: 1.1, dmgMul: 0.6 },
  },
  ashblaze: {
    archetype: 'skirmisher', mechanic: 'halo', range: 300, reload: 0.7, ammoMax: 2, refillSec: 2.6, dmgMult: 0.99, botReach: 270, projSpeedMult: 1,
  },
  torrentdrake: {
    archetype: 'sprayer', mechanic: 'pressure', range: 320, reload: 0.4, ammoMax: 2, refillSec: 2.3, dmgMult: 1.61, botReach: 290, projSpeedMult: 1,
    starParams: { step: 0.07, dmgMul: 0.55 },
  },
  briarblade: {
    archetype: 'controller', mechanic: 'thornmine', range: 200, reload: 0.4, ammoMax: 2, refillSec: 3, dmgMult: 2.72, botReach: 190, projSpeedMult: 1,
    starParams: { dist: 150, gap: 70, r: 18, life: 4, dmgMul: 1.3, wireDmg: 0.5, wireSlow: 0.8 },
  },
  thornwolf: {
    archetype: 'brawler', mechanic: 'clawlunge', range: 300, reload: 0.4, ammoMax: 2, refillSec: 2.4, dmgMult: 1.23, botReach: 170, projSpeedMult: 1,
    starParams: { lunge: 90, fan: 0.36, dmgMul: 0.9, windup: 0.22, recovery: 0.3 },
  },
  shockglacer: {
    archetype: 'controller', mechanic: 'crystalmine', range: 340, reload: 0.5, ammoMax: 2, refillSec: 2.5, dmgMult: 1.57, botReach: 300, projSpeedMult: 1,
    starParams: { decel: 2, life: 3 },
  },
  swampserpent: {
    archetype: 'controller', mechanic: 'bubbletrio', range: 300, reload: 0.5, ammoMax: 2, refillSec: 2.6, dmgMult: 0.83, botReach: 260, projSpeedMult: 1,
    starParams: { step: 0.3, dmgMul: 0.55 },
  },
  phantomfang: {
    archetype: 'sniper', mechanic: 'sawboomerang', range: 360, reload: 0.36, ammoMax: 2, refillSec: 2.4, dmgMult: 0.91, botReach: 320, projSpeedMult: 1,
    starParams: { retMul: 1.5, mark: 4, bonus: 0.6 },
  },
  sparkhorn: {
    archetype: 'skirmisher', mechanic: 'gallop', range: 400, reload: 0.24, ammoMax: 3, refillSec: 2, dmgMult: 0.94, botReach: 360, projSpeedMult: 1,
    starParams: { spds: [3.5, 3, 2.5], dmgMul: 0.6, r: 9 },
  },
  rootkin: {
    archetype: 'controller', mechanic: 'tetherlash', range: 280, reload: 0.4, ammoMax: 2, refillSec: 2.6, dmgMult: 2, botReach: 250, projSpeedMult: 1,
    starParams: { shape: 'thornline1', len: 150, t: 2.2, dps: 14, spd: 1.1, dmgMul: 2.1 },
  },
  briarwing: {
    archetype: 'sprayer', mechanic: 'featherfield', range: 320, reload: 0.5, ammoMax: 2, refillSec: 2.6, dmgMult: 1.32, botReach: 280, projSpeedMult: 1,
    starParams: { n: 5, spread: 0.7, life: 2.4, decel: 0.9, bounces: 2, dmgMul: 0.8 },
  },
  galestrike: {
    archetype: 'sprayer', mechanic: 'gustfan', range: 320, reload: 0.4, ammoMax: 2, refillSec: 2.3, dmgMult: 0.9, botReach: 290, projSpeedMult: 1,
  },
  voidgale: {
    archetype: 'skirmisher', mechanic: 'crosslance', range: 360, reload: 0.4, ammoMax: 3, refillSec: 2.2, dmgMult: 0.48, botReach: 320, projSpeedMult: 1,
    starParams: { ang: 0.3, crossAt: 0.5, dmgMul: 1, nodeLife: 1.2, nodeR: 30, nodeDmg: 0.9 },
  },
  gravemoss: {
    archetype: 'artillery', mechanic: 'puddle', range: 260, reload: 0.4, ammoMax: 2, refillSec: 2.6, dmgMult: 4, botReach: 240, projSpeedMult: 1,
  },
  pyroclast: {
    archetype: 'artillery', mechanic: 'split', range: 330, reload: 0.42, ammoMax: 2, refillSec: 2.8, dmgMult: 0.82, botReach: 300, projSpeedMult: 1,
  },
};
