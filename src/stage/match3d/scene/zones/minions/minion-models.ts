// The pool of minion models: gives each minion a figure, and parks it for the next one when the minion is gone.
import { Group, type Object3D } from 'three';
import { own } from '../../../../../game/core/own';
import { attempt } from '../../../../../game/core/report';
import type { SpeciesId } from '../../../../../game/rules/creatures';
import type { CreatureActor } from '../../../../kit3d/actor/creature-actor';
import { CREATURE_ACTORS } from '../../../../kit3d/actor/creature-actors';
import { modelLod } from '../../../../kit3d/models/catalog';
import { loadGlb } from '../../../../kit3d/models/model-loader';
import type { QualityTier } from '../../../../kit3d/quality/tiers';
import { smoothK } from '../../../../kit3d/rates';
import type { DrawnMinion } from '../zone-items';
import { GhostFigure, type MinionFigure, ModelFigure } from './figures';
import { GHOST_LOOK, MINION_SPECIES, minionKind, minionVariant } from './kinds';
import { birthFlash } from './motion';
import { type MinionLoader, requestMinionTemplate, retainMinionTemplates } from './templates';

interface MinionPoolOptions {
  /** The most figures that are live, and the most parked of one model. */
  readonly cap?: number;
  /**
   * Stands in for loadGlb when given.
   */
  readonly load?: MinionLoader;
  readonly ghost?: (tier: QualityTier) => CreatureActor | undefined;
}

/**
 * What the pool remembers of a minion between frames. The last row is kept to measure speed, and
 * to go on posing a minion that has left the match in mid-attack.
 */
interface LiveMinion {
  readonly model: string;
  readonly figure: MinionFigure;
  row: DrawnMinion;
  speed: number;
  /** Seconds it may still stay to finish an attack after its minion is gone. */
  grace: number;
  /**
   * Raised by the note methods and used up by the next pose.
   */
  attackPending: boolean;
}

/**
 * Serves both as the kind's name and as its key among the parked figures, where other models go by
 * their URL.
 */
const GHOST = 'ghost';
/** Making a figure takes a good part of a frame. */
const CALLED_TOGETHER = 3;
const GRACE_SECONDS = 0.4;
/**
 * Speed is measured from drawn positions, so a sudden jump could give a huge value; it is capped
 * at the first number and smoothed at the second.
 */
const SPEED = { most: 700, rate: 21.4 };
/** An attack from a point belongs to the minion within this distance on both axes. */
const SAME_PLACE = 6;

/**
 * Each figure is either live, under a minion's id, or parked, under its model. Calls to update
 * move figures between the two; the note methods only flag attacks for the next update. The pool
 * holds the shared templates from construction until dispose.
 */
export class MinionModels {
  readonly group = new Group();
  private readonly live = new Map<number, LiveMinion>();
  private readonly parked = new Map<string, MinionFigure[]>();
  private readonly drawn = new Set<number>();
  private readonly releaseTemplates = retainMinionTemplates();
  private readonly cap: number;
  private ghostsBroken = false;
  private disposed = false;

  constructor(private readonly options: MinionPoolOptions = {}) {
    // A cap of 0 or less means that update acquires no figures and park disposes of whatever it is
    // given.
    this.cap = Math.max(0, options.cap ?? 8);
  }

  get count(): number {
    return this.live.size;
  }

  get pooled(): number {
    return [...this.parked.values()].flat().length;
  }

  /** Answers the ids that are drawn as models in this frame; the others need a blob. */
  update(
    rows: readonly DrawnMinion[],
    births: readonly number[],
    clock: number,
    frameDt: number,
    tier: QualityTier,
  ): ReadonlySet<number> {
    // When off, every live figure is parked without a grace period and the answer is empty, so the
    // caller draws blobs.
    const off = this.disposed || tier === 'low';
    // A zero, tiny or very long frame counts as a sixtieth of a second, since pose divides by this
    // value.
    const dt = frameDt > 0.0001 && frameDt < 0.5 ? frameDt : 1 / 60;
    // The same set is returned each time, so an earlier answer changes with the next update.
    this.drawn.clear();
    // The departed go first: their figures and their places under the cap are then free for
    // newcomers in the same frame.
    for (const [id, minion] of this.live) {
      if (!off && rows.some((row) => row.id === id)) continue;
      minion.grace -= dt;
      const finishing = minion.attackPending || minion.figure.attackLeft > 0;
      // Posed on its own last row, a departed minion measures no movement and counts as fully born
      // while its attack plays out.
      if (!off && finishing && minion.grace > 0) this.pose(minion, minion.row, 1, clock, dt);
      else this.park(id, minion);
    }
    for (const [index, row] of off ? [] : rows.entries()) {
      const minion = this.live.get(row.id) ?? this.acquire(row, tier);
      if (!minion) continue;
      minion.grace = GRACE_SECONDS;
      this.pose(minion, row, births[index], clock, dt);
    }
    return this.drawn;
  }

  /**
   * Parks the figures that one super of these species calls together, and answers what to compile ahead of play: the look
   * of a minion differs from its file's, so the file's own shaders would not serve it.
   */
  async rehearse(species: readonly SpeciesId[], tier: QualityTier): Promise<Object3D[]> {
    if (tier === 'low') return [];
    // Posts are left out because this pool does not show them. A kind without a variant gets an
    // empty key, which leads to its plain file.
    const summoned = species.flatMap((summoner) => {
      const [kind, key] = own(MINION_SPECIES, summoner) ?? [];
      return kind && kind !== 'post' ? [{ kind, type: key ?? '' }] : [];
    });
    const figures: MinionFigure[] = [];
    for (const { kind, type } of summoned) {
      const model = modelOf(kind, type);
      // Two species that share a model are served once, as the first has already parked its
      // figures by then.
      if (!model || this.parked.has(model)) continue;
      const together = Array.from(
        { length: CALLED_TOGETHER },
        () => this.makeFigure(kind, model, tier) ?? [],
      ).flat();
      this.parked.set(model, together);
      figures.push(...together);
    }
    await Promise.all(figures.map(({ dressed }) => dressed));
    // The pool may have been disposed of during the wait, and the parked figures with it.
    return this.disposed ? [] : figures.map(({ holder }) => holder);
  }

  noteClaw(id: number): void {
    const minion = this.live.get(id);
    if (minion) minion.attackPending = true;
  }

  noteClawAt(x: number, y: number): void {
    // Compares with where the match has the minion, since its drawn position may be shifted. For
    // one that stands at (100, 100), a claw at (106, 94) counts and one at (107, 100) does not.
    const minion = [...this.live.values()].find(
      ({ row: { stands } }) => Math.max(Math.abs(stands.x - x), Math.abs(stands.y - y)) <= SAME_PLACE,
    );
    if (minion) minion.attackPending = true;
  }

  /** Mirror ghosts attack when their owner fires. */
  noteOwnerFire(owner: number): void {
    for (const minion of this.live.values())
      if (minion.model === GHOST && minion.row.o === owner) minion.attackPending = true;
  }

  dispose(): void {
    // Set first, so that later updates and a rehearsal still waiting see it. Live figures are
    // parked so that one loop can dispose of them all, and the templates they were made from are
    // released last.
    this.disposed = true;
    for (const [id, minion] of this.live) this.park(id, minion);
    for (const figure of [...this.parked.values()].flat()) figure.dispose();
    this.parked.clear();
    this.group.removeFromParent();
    this.releaseTemplates();
  }

  private pose(minion: LiveMinion, row: DrawnMinion, birth: number, clock: number, dt: number): void {
    const { figure, attackPending: newAttack } = minion;
    // Must run before the stored row is replaced. A step of 4 units in a sixtieth of a second
    // reads as 240.
    const measured = Math.min(SPEED.most, Math.hypot(row.x - minion.row.x, row.y - minion.row.y) / dt);
    minion.speed += (measured - minion.speed) * smoothK(SPEED.rate, dt);
    minion.row = row;
    // The flag was copied out above, so each attack reaches the figure once.
    minion.attackPending = false;
    // The stronger flash wins: the birth's starts at 1, is 0.5 at birth 0.35 and ends at 0.7,
    // while a hit holds 0.9.
    const flash = Math.max(row.flash ? 0.9 : 0, birthFlash(birth));
    // Only a figure that reports success counts as drawn; otherwise the minion keeps its blob for
    // this frame.
    if (figure.pose({ row, birth, clock, dt, speed: minion.speed, flash, newAttack })) this.drawn.add(row.id);
    else if (figure instanceof GhostFigure && figure.actor.failed()) this.ghostsBroken = true;
  }

  private acquire(row: DrawnMinion, tier: QualityTier): LiveMinion | undefined {
    const model = modelOf(row.kind, row.type);
    // Departed minions that are finishing an attack are still live and count toward the cap.
    if (!model || this.live.size >= this.cap || (model === GHOST && this.ghostsBroken)) return undefined;
    const figure = this.parked.get(model)?.pop() ?? this.makeFigure(row.kind, model, tier);
    if (!figure) return undefined;
    figure.begin(row.id);
    this.group.add(figure.holder);
    const minion = { model, figure, row, speed: 0, grace: GRACE_SECONDS, attackPending: false };
    this.live.set(row.id, minion);
    return minion;
  }

  private makeFigure(kindName: string, model: string, tier: QualityTier): MinionFigure | undefined {
    if (model === GHOST) return this.makeGhost(tier);
    const kind = minionKind(kindName);
    // Gives nothing until the file has loaded. The request itself starts the load, and update asks
    // again in the next frame.
    const template = requestMinionTemplate(model, this.options.load ?? loadGlb);
    return kind && template && new ModelFigure(kind, template);
  }

  private makeGhost(tier: QualityTier): MinionFigure | undefined {
    const actor = attempt('minions.ghost', () => (this.options.ghost ?? ghostActor)(tier));
    // Without an actor, acquire stops asking for ghosts rather than trying again every frame.
    this.ghostsBroken = !actor;
    return actor && new GhostFigure(actor);
  }

  private park(id: number, { model, figure }: LiveMinion): void {
    this.live.delete(id);
    figure.holder.removeFromParent();
    // The cap holds for each model separately; a figure beyond it is disposed of instead of kept.
    const parked = this.parked.get(model) ?? [];
    if (parked.length < this.cap) this.parked.set(model, [...parked, figure]);
    else figure.dispose();
  }
}

/** Its file, or the ghost. */
function modelOf(kind: string, type: string): string | undefined {
  // The ghost needs its own case because its kind names no file. An unknown kind gives nothing and
  // so stays a blob.
  return kind === GHOST ? GHOST : minionVariant(kind, type)?.url;
}

function ghostActor(tier: QualityTier): CreatureActor {
  return CREATURE_ACTORS[GHOST_LOOK.creature]({ cls: modelLod(tier, false) });
}
