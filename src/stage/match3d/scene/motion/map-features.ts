// The view of the map-features rule: gates rise and sink, props glow and pulse, spore clouds come and go.
// It follows the rule's state every frame, so a local and an online match look alike.
import { clamp } from '../../../../game/core/numbers';
import { randomStream } from '../../../../game/core/rng';
import type { DuelEvent, DuelEventOf, DuelState, MapFeaturesState, Point } from '../../../../game/sim';
import { pickOne } from '../../../kit3d/geometry';
import type { ArenaFighter } from '../../scenery/site';
import type { GlowSet } from '../../scenery/sprites';
import type { ArenaSite } from '../site';
import { type GateView, poseGate } from '../walls/gates';
import { type MoteKind, Motes } from './motes';
import { buildCloudDiscs, type CloudDisc } from './spore-clouds';

/**
 * The first three are the phases found in a gate's `st`. The seconds are for the full travel, from
 * 0 to 1 or back.
 */
const GATE = { open: 0, warning: 1, closed: 2, riseSeconds: 0.3, sinkSeconds: 0.55 };
/**
 * `never` stands in for the pulse time of a prop that has not pulsed. At match time 0 that reads
 * as 9 seconds ago, past both the flash and the swell.
 */
const PULSE = { flashSeconds: 0.5, swellSeconds: 0.35, never: -9 };
/**
 * Distances at which a prop brightens for a fighter, before the factor `noticed`: 66 gives 112.2
 * and 84 gives 142.8.
 */
const PRESENCE = { bounce: 66, other: 84, noticed: 1.7 };
const CLOUD_FADE_SECONDS = 0.8;

/**
 * Missing rules and a feature that is switched off both give undefined, so callers need a single
 * check.
 */
export function mapFeaturesOf(state: DuelState): MapFeaturesState | undefined {
  const features = state.rules?.mapFeatures;
  return features?.on ? features : undefined;
}

export function wallBreakDust(motes: Motes, { x, y }: Point): void {
  motes.burst('dust', x, y, 20, 22, 70);
}

export class MapFeatureFx {
  readonly motes: Motes;
  private readonly state: DuelState;
  /**
   * The cloud materials hold this very object as their time uniform. Change its `value` and never
   * replace the object, or the discs stop swirling.
   */
  private readonly clock = { value: 0 };
  private readonly clouds: CloudDisc[];
  /** By prop: the match time of its last pulse. */
  private readonly pulsedAt: number[] = [];

  constructor(
    { state, group }: ArenaSite,
    private readonly flames: GlowSet | undefined,
    private readonly gates: readonly GateView[],
  ) {
    this.state = state;
    this.motes = new Motes(group, 220, randomStream(31));
    const clouds = mapFeaturesOf(state)?.F.clouds;
    // Discs are built only if the rule is on and has clouds at construction. Otherwise the list
    // stays empty and the cloud loop in `update` does nothing.
    this.clouds = clouds ? buildCloudDiscs(group, clouds.r, this.clock) : [];
  }

  onEvent(event: DuelEvent): void {
    if (event.type === 'wallBreak') wallBreakDust(this.motes, event);
    if (event.type === 'mf') this.onFeature(event);
  }

  update(dt: number, fighters: readonly ArenaFighter[]): void {
    this.clock.value += dt;
    const features = mapFeaturesOf(this.state);
    if (features) {
      for (const gate of this.gates) this.moveGate(gate, features, dt);
      for (let prop = 0; prop < features.pieces.length; prop++) this.glowProp(prop, features, fighters, dt);
      for (let slot = 0; slot < this.clouds.length; slot++) this.showCloud(slot, features, dt);
    }
    // Runs after the gates, props and clouds, because a new mote gets its size and colour only in
    // this step. Drawn before it, the mote would show its slot's old values.
    this.motes.update(dt);
  }

  private onFeature({ k, i, x, y, r = 0 }: DuelEventOf<'mf'>): void {
    // Stores the match time beside the burst, and `glowProp` turns that time into the flash and
    // the swell.
    const pulse = (kind: MoteKind, height: number, count: number, radius: number) => {
      this.pulsedAt[i] = this.state.t;
      this.motes.burst(kind, x, y, height, count, radius);
    };
    if (k === 'launch') pulse(this.state.arena.dressing?.kind === 'spore' ? 'spore' : 'seed', 20, 24, 40);
    if (k === 'light') pulse('ember', 30, 26, 50);
    if (k === 'breeze') pulse('seed', 20, 18, 40);
    if (k === 'burst') pulse('spore', 10, 40, 0.8 * r);
    // For a closing gate `i` names a gate and not a prop, so this branch must not go through
    // `pulse`.
    if (k !== 'gateClose') return;
    this.motes.burst('dust', x, y, 6, 26, 90);
    // A closing gate always rises from the ground, even when it had not finished sinking.
    const gate = this.gates.find((view) => view.gate === i);
    if (gate) gate.raised = Math.min(gate.raised, 0.01);
  }

  private moveGate(gate: GateView, features: MapFeaturesState, dt: number): void {
    // A gate that the rule does not list is open if its obstacle is broken, and closed otherwise.
    const unlisted = this.state.arena.obstacles[gate.obstacleIndex].broken ? GATE.open : GATE.closed;
    const phase = features.gates.find(({ oi }) => oi === gate.obstacleIndex)?.st ?? unlisted;
    // A warning gate sinks just like an open one. A step of 0.03 seconds raises a gate by 0.1 but
    // lowers it by only about 0.055.
    gate.raised =
      phase === GATE.closed
        ? Math.min(1, gate.raised + dt / GATE.riseSeconds)
        : Math.max(0, gate.raised - dt / GATE.sinkSeconds);
    poseGate(gate);
    gate.warn.visible = phase === GATE.warning;
    if (!gate.warn.visible) return;
    gate.warn.material.opacity = 0.8 + 0.2 * Math.sin(9 * this.clock.value);
    // A chance proportional to `dt` keeps the rate near 12 puffs a second at any frame rate: at 60
    // frames it is 0.2 a frame.
    if (Math.random() < 12 * dt) this.puff('dust', pickOne(Math.random, gate.poly), 4, 14);
  }

  private glowProp(
    prop: number,
    features: MapFeaturesState,
    fighters: readonly ArenaFighter[],
    dt: number,
  ): void {
    const { flames } = this;
    if (!flames || prop >= flames.glows.length) return;
    const piece = features.pieces[prop];
    const { phase } = flames.glows[prop];
    const now = this.state.t;
    const clock = this.clock.value;
    // Being lit wins over the cooldown, so a lit prop is not dimmed as resting.
    const lit = now < features.lit[prop];
    const resting = now < features.cd[prop] && !lit;
    const sincePulse = now - (this.pulsedAt[prop] ?? PULSE.never);
    const reach = PRESENCE.noticed * (features.F.react === 'bounce' ? PRESENCE.bounce : PRESENCE.other);

    // Two sines of different speed keep the glow between 0.17 and 0.51, and `phase` keeps
    // neighbours out of step.
    const breath = 0.34 + 0.12 * Math.sin(5 * clock + phase) + 0.05 * Math.sin(12 * clock + 2 * phase);
    // Resting dims the nearness bonus too: 0.34 with a fighter near is 0.64, and 0.224 while
    // resting.
    const awake = (breath + (anyoneNear(fighters, piece, reach) ? 0.3 : 0)) * (resting ? 0.35 : 1);
    const flash = 0.7 * Math.max(0, 1 - sincePulse / PULSE.flashSeconds);
    // Half a sine wave starts and ends at zero, so the size does not jump. It peaks at 25% extra
    // after 0.175 seconds.
    const swell =
      sincePulse < PULSE.swellSeconds ? 0.25 * Math.sin((Math.PI * sincePulse) / PULSE.swellSeconds) : 0;
    flames.set(prop, 0.85 * clamp(awake + (lit ? 0.4 : 0) + flash, 0.05, 1), 1 + swell);
    if (lit && Math.random() < 9 * dt) this.puff('ember', piece, 30, 18);
  }

  private showCloud(slot: number, { cl, F, pieces }: MapFeaturesState, dt: number): void {
    const { mesh, alpha } = this.clouds[slot];
    const cloud = cl.at(slot);
    const piece = cloud && pieces.at(cloud.i);
    // Hidden first, so that each early return below leaves an unused disc out of sight.
    mesh.visible = false;
    if (!cloud || !piece || !F.clouds) return;
    const left = Math.max(0, cloud.until - this.state.t);
    // The first factor fades the cloud out, the second fades it in. With 0.4 seconds left the
    // first is 0.5. The added 0.05 makes a new cloud visible from its first frame.
    alpha.value =
      Math.min(1, left / CLOUD_FADE_SECONDS) * Math.min(1, (F.clouds.dur - left) / CLOUD_FADE_SECONDS + 0.05);
    mesh.visible = alpha.value > 0.01;
    // The match's y is the scene's z. The scene's y is height.
    mesh.position.set(piece.x, 5, piece.y);
    if (alpha.value > 0.3 && Math.random() < 14 * dt) this.puff('spore', piece, 10, 0.9 * F.clouds.r);
  }

  private puff(kind: MoteKind, { x, y }: Point, height: number, radius: number): void {
    this.motes.burst(kind, x, y, height, 1, radius);
  }
}

/**
 * Compares squared distances, which saves a root for each fighter. Dead fighters do not count.
 */
function anyoneNear(fighters: readonly ArenaFighter[], place: Point, reach: number): boolean {
  for (const { alive, x, y } of fighters) {
    if (alive && (x - place.x) ** 2 + (y - place.y) ** 2 < reach * reach) return true;
  }
  return false;
}
