// The upper left corner: the own fighter's element, health, ammunition, knock-outs and shards.
import { setStyle, setText } from '../../../../base/ui/dom-writes';
import { clamp01 } from '../../../../game/core/numbers';
import { isOwnKey } from '../../../../game/core/own';
import type { Fighter } from '../../../../game/sim';
import { TYPE_COLORS } from '../../../kit3d/element-colors';
import { add, addDrawing, addPicture, flash, onChange, setFill, setPicture, show } from '../screen/dom';
import { shardDrawing } from '../screen/drawings';
import { countText, formatInt, matchText } from '../texts';
import { HealthTrail, healthLevel, hpTickPercent, showLevel } from './health-bar';

/**
 * Stands in when a fighter's `ammoMax` is 0, so that the row of pips is not empty.
 */
const USUAL_CLIP = 3;
/** How long the card's animations take. */
const MS = { hurt: 350, pop: 400 } as const;

export class OwnCard {
  readonly element: HTMLElement;
  private readonly bar: HTMLElement;
  private readonly ghost: HTMLElement;
  private readonly fill: HTMLElement;
  private readonly health: HTMLElement;
  private readonly pips: HTMLElement;
  private readonly knockOuts: HTMLElement;
  private readonly shards: HTMLElement;
  private readonly shardCount: HTMLElement;
  /**
   * Keeps its fill and ghost from one update to the next, so `update` needs the time since the
   * last call.
   */
  private readonly trail = new HealthTrail();
  private pipFills: HTMLElement[] = [];

  constructor(root: HTMLElement, hero: Fighter, shardsOn: boolean) {
    this.element = add(root, 'div', 'hud-card');
    setPicture(addPicture(this.element, 'hud-gem'), `/assets/hud/gems/${gemFor(hero.type)}.webp`);
    const column = add(this.element, 'div', 'hud-hpwrap');
    this.bar = add(column, 'div', 'hud-hp');
    this.ghost = add(this.bar, 'i', 'ghost');
    this.fill = add(this.bar, 'i', 'fill');
    add(this.bar, 'span', 'tk');
    this.health = add(this.bar, 'b');
    const row = add(column, 'div', 'hud-row');
    this.pips = add(row, 'div', 'pips');
    this.shards = add(row, 'div', 'hud-shards');
    addDrawing(this.shards, shardDrawing());
    this.shardCount = add(this.shards, 'span');
    // Without `shardsOn` the counter starts hidden, and `showShards` brings it out with the first
    // shard.
    show(this.shards, shardsOn);
    this.knockOuts = add(row, 'div', 'hud-ko');
  }

  /** `place` is shown once the fighter is out. */
  update(hero: Fighter, place: number, dt: number): void {
    // A blow can take more than what is left; the bars then stop at empty instead of going below
    // it.
    const share = Math.max(0, hero.hp / hero.max);
    this.trail.follow(share, dt);
    setFill(this.fill, this.trail.fill);
    setFill(this.ghost, this.trail.ghost);
    // The colour goes by the true share, while the fill still glides towards it.
    showLevel(this.bar, healthLevel(share));
    setText(this.health, healthText(hero, place));
    this.showTicks(hero.max);
    this.showKnockOuts(hero.kos);
    this.showShards(hero.shards);
    // Has to come before the loop, because a new clip size replaces `pipFills`.
    this.buildPips(hero.ammoMax || USUAL_CLIP);
    // Each pip shows its own part of the ammunition: 1.4 shots in a clip of three fill the pips by
    // 1, 0.4 and 0.
    for (let pip = 0; pip < this.pipFills.length; pip++)
      setFill(this.pipFills[pip], clamp01(hero.ammo - pip));
  }

  /**
   * `Hud.damage` calls this only for the own fighter's hits, and only if their number was shown.
   */
  hurt(): void {
    flash(this.element, 'hurt', MS.hurt);
  }

  denyAmmo(): void {
    flash(this.pips, 'deny');
  }

  private readonly showTicks = onChange((max: number) =>
    setStyle(this.bar, '--tk', `${hpTickPercent(max)}%`),
  );

  /**
   * The count that a match begins with is written without a pop, which is kept for later changes.
   */
  private readonly showKnockOuts = onChange((count: number, first) => {
    setText(this.knockOuts, countText('hud.ko', count));
    if (!first) flash(this.knockOuts, 'pop', MS.pop);
  });

  private readonly showShards = onChange((count: number, first) => {
    setText(this.shardCount, formatInt(count));
    // Only ever shows the counter: once out, it stays, even when the count falls back to 0.
    if (count > 0) show(this.shards, true);
    if (!first) flash(this.shards, 'pop', MS.pop);
  });

  /**
   * Runs only when the clip size changes, as rebuilding the elements in each frame would be
   * wasteful. The old pips go first, so that the elements and `pipFills` stay in step.
   */
  private readonly buildPips = onChange((count: number) => {
    this.pips.replaceChildren();
    this.pipFills = Array.from({ length: count }, () => add(add(this.pips, 'span'), 'i'));
  });
}

function gemFor(type: string): string {
  return isOwnKey(TYPE_COLORS, type) ? type : 'dim';
}

/**
 * A fighter that is down but has respawn time left still reads as health, such as 0 / 4000; the
 * place and knock-outs appear only when no return is due. Rounding up keeps a living fighter with
 * 0.3 health from reading 0.
 */
function healthText({ alive, hp, max, kos, respawnT }: Fighter, place: number): string {
  if (!alive && respawnT <= 0) return matchText('hud.out', { place: formatInt(place), kos: formatInt(kos) });
  return `${formatInt(Math.max(0, Math.ceil(hp)))} / ${formatInt(Math.ceil(max))}`;
}
