// The name and health bar over every fighter.
import { setStyle, setText } from '../../../../base/ui/dom-writes';
import { clamp } from '../../../../game/core/numbers';
import { typeMult } from '../../../../game/rules/combat';
import type { Fighter } from '../../../../game/sim';
import type { Game3d } from '../../world/game3d';
import { matchupOf } from '../matchup';
import { add, moveTo, onChange, setFill, setOpacity } from '../screen/dom';
import { LabelSpace } from '../screen/label-space';
import { type Box, type Measured, overlaps, type Viewport } from '../screen/viewport';
import { fighterLabel, matchText } from '../texts';
import { type HealthLevel, healthLevel, hpTickPercent, showLevel } from './health-bar';

type Side = 'me' | 'ally' | 'foe';

/** What stands fixed on the screen. */
interface Displays {
  hidesText(left: number, top: number, right: number, bottom: number): boolean;
  hasDisplayAt(left: number, top: number, right: number, bottom: number): boolean;
}

/** Banners leave the own fighter free by themselves, and its name must not hop about with each of them. */
const NO_DISPLAYS: Displays = { hidesText: () => false, hasDisplayAt: () => false };
/** A fighter that brushes a bush's edge must not make its tag blink. */
const HOLD_SECONDS = { beforeHiding: 0.3, beforeShowing: 0.2 } as const;
/** To the screen's edge, where a tag stays while its fighter is half out. */
const EDGE_GAP = 3;
/**
 * A tag stands over its fighter. Where the screen ends too soon, or a display lies there, it sinks by the air between it and
 * its body, then goes under the ring, and from there as far down as a display may push it. A tail that wags at that height
 * must not send it to and fro: it goes back up only after a while.
 */
const PLACE = { air: 8, besideDisplay: 4, mostDrop: 44, dropStep: 2, backUpSeconds: 0.6 } as const;
/** The share of a body's width from which on a fighter at the side of the screen has a tag. */
const LEAST_SEEN = 0.35;
const ADVANTAGE_MARKS = { strong: '▲', weak: '▼', even: '' } as const;

const body: Box = { left: 0, top: 0, right: 0, bottom: 0 };

export class NameTags {
  private readonly tags: NameTag[];
  private readonly space = new LabelSpace();

  constructor(
    root: HTMLElement,
    private readonly game: Game3d,
    private readonly viewport: Viewport,
    private readonly isMe: (slot: number) => boolean,
  ) {
    const layer = add(root, 'div', 'hud-layer over-controls');
    this.tags = game.state.fighters.map((fighter) => new NameTag(layer, fighter, viewport));
  }

  /** Whoever is seen has a tag, over the body or right under it: never aside, where it would seem to be another's. */
  update(displays: Displays, dt: number): void {
    const { game, viewport } = this;
    this.space.clear();
    for (let turn = 0; turn < this.tags.length; turn++) {
      // The own tag takes its place before all others.
      const slot = (game.heroIdx + turn) % this.tags.length;
      const tag = this.tags[slot];
      const fighter = game.state.fighters[slot];
      if (!fighter.alive || game.fairVis[slot] === false) {
        tag.putAway();
        continue;
      }
      const isHero = slot === game.heroIdx;
      const inFront = !game.views[slot].far && viewport.bodyOf(slot, body);
      const visible = tag.settle(isHero || !fighter.hidden, dt) && inFront;
      if (!visible) {
        setOpacity(tag.element, 0);
        continue;
      }

      tag.describe(fighter, this.sideOf(slot), game.hero.type);
      this.place(tag, slot, isHero ? NO_DISPLAYS : displays, dt);
    }
  }

  /** What a fighter's tag takes of the place under its ring, where its badges would be. */
  roomUnder(slot: number): number {
    const { isUnder, size } = this.tags[slot];
    return isUnder ? size.height : 0;
  }

  private place(tag: NameTag, slot: number, displays: Displays, dt: number): void {
    const { viewport } = this;
    const { width, height } = tag.size;
    const isHero = slot === this.game.heroIdx;
    const middle = (body.left + body.right) / 2;
    const x = clamp(middle, width / 2 + EDGE_GAP, viewport.width - width / 2 - EDGE_GAP);
    tag.choosePlace(hasRoomAbove(tag, x, displays) || this.isCrowdedUnder(slot, tag.size, x, displays), dt);
    const bottom = tag.isUnder ? this.bottomUnder(slot, tag.size, x, displays) : lowerEdgeAbove(tag.size);
    moveTo(tag.element, x, bottom);

    const [left, top, right] = [x - width / 2, bottom - height, x + width / 2];
    const seenWidth = Math.min(body.right, viewport.width) - Math.max(body.left, 0);
    const isOnScreen = seenWidth >= LEAST_SEEN * (body.right - body.left) && body.bottom >= height;
    const isShown = (isHero || isOnScreen) && !displays.hidesText(left, top, right, bottom);
    setOpacity(tag.element, Number(isShown));
    if (!isShown) return;
    const coversHero = !isHero && overlaps(viewport.hero, left, top, right, bottom);
    tag.element.classList.toggle('shy', coversHero || !this.space.take(left, top, right, bottom));
  }

  /** Right over the own fighter or its name a tag could not be read: rather it covers a little of its own body. */
  private isCrowdedUnder(slot: number, size: Measured, x: number, displays: Displays): boolean {
    if (slot === this.game.heroIdx) return false;
    const { width, height } = size;
    const [left, right] = [x - width / 2, x + width / 2];
    const [above, under] = [lowerEdgeAbove(size), this.bottomUnder(slot, size, x, displays)];
    const meetsHero = overlaps(this.viewport.hero, left, under - height, right, under + height);
    return meetsHero && !displays.hasDisplayAt(left, above - height, right, above);
  }

  /** The lower edge of a tag under its fighter's ring, or under a display that lies there. */
  private bottomUnder(slot: number, { width, height }: Measured, x: number, displays: Displays): number {
    const nearest = Math.max(this.viewport.ringEdge(slot), EDGE_GAP) + height;
    for (let drop = 0; drop <= PLACE.mostDrop; drop += PLACE.dropStep)
      if (!displays.hasDisplayAt(x - width / 2, nearest + drop - height, x + width / 2, nearest + drop))
        return nearest + drop;
    return nearest;
  }

  private sideOf(slot: number): Side {
    if (this.isMe(slot)) return 'me';
    return slot === this.game.heroIdx || this.game.isAlly(slot) ? 'ally' : 'foe';
  }
}

class NameTag {
  readonly element: HTMLElement;
  readonly size: Readonly<Measured>;
  /** Under the ring, for want of room over the fighter. */
  isUnder = false;
  private readonly advantage: HTMLElement;
  private readonly name: HTMLElement;
  private readonly fill: HTMLElement;
  private readonly beganHuman: boolean;
  private level: HealthLevel = 'full';
  private shown = true;
  private hold = 0;
  private roomySeconds = 0;

  constructor(
    layer: HTMLElement,
    private readonly fighter: Fighter,
    viewport: Viewport,
  ) {
    this.element = add(layer, 'div', 'tag');
    const line = add(this.element, 'span', 'nm');
    this.advantage = add(line, 'span', 'adv');
    this.name = add(line, 'bdi');
    if (fighter.lvl && !fighter.target) add(line, 'span', `lv ${levelClass(fighter.lvl)}`, `L${fighter.lvl}`);
    add(line, 'span', 'bot', matchText('hud.bot'));
    const bar = add(this.element, 'span', 'hpbar');
    this.fill = add(bar, 'i');
    add(bar, 'span', 'tk');
    this.beganHuman = !fighter.isBot;
    this.size = viewport.watch(this.element);
  }

  /** Hidden, and ready to show at once when its fighter is back. */
  putAway(): void {
    setOpacity(this.element, 0);
    this.shown = true;
    this.isUnder = false;
    this.hold = 0;
  }

  /** Whether the tag shows, once the wish has lasted long enough. */
  settle(wanted: boolean, dt: number): boolean {
    this.hold = wanted === this.shown ? 0 : this.hold + dt;
    if (this.hold >= (this.shown ? HOLD_SECONDS.beforeHiding : HOLD_SECONDS.beforeShowing)) {
      this.shown = wanted;
      this.hold = 0;
    }
    return this.shown;
  }

  choosePlace(hasRoomAbove: boolean, dt: number): void {
    this.roomySeconds = hasRoomAbove ? this.roomySeconds + dt : 0;
    this.isUnder = !hasRoomAbove || (this.isUnder && this.roomySeconds < PLACE.backUpSeconds);
  }

  describe({ hp, max, type, isBot }: Fighter, side: Side, heroType: string): void {
    this.level = healthLevel(hp / max, this.level);
    showLevel(this.element, this.level);
    setFill(this.fill, hp / max);
    this.showTicks(max);
    this.showSide(side);
    this.showAdvantage(side === 'foe' ? matchupOf(typeMult(heroType, type)) : 'even');
    this.element.classList.toggle('bot', side !== 'me' && this.beganHuman && isBot);
  }

  private readonly showTicks = onChange((max: number) =>
    setStyle(this.element, '--tk', `${hpTickPercent(max)}%`),
  );

  private readonly showSide = onChange((side: Side) => {
    this.element.classList.remove('me', 'ally', 'foe');
    this.element.classList.add(side);
    setText(
      this.name,
      side === 'me'
        ? matchText('hud.you')
        : fighterLabel(this.fighter.name, this.fighter.target ? '' : this.fighter.sp),
    );
  });

  private readonly showAdvantage = onChange((matchup: keyof typeof ADVANTAGE_MARKS) => {
    this.advantage.className = `adv ${matchup}`;
    setText(this.advantage, ADVANTAGE_MARKS[matchup]);
  });
}

/** Of a tag over the fighter in `body`, as far as the screen goes. */
function lowerEdgeAbove({ height }: Measured): number {
  return Math.max(body.top, height + EDGE_GAP);
}

function hasRoomAbove({ isUnder, size }: NameTag, x: number, displays: Displays): boolean {
  const { width, height } = size;
  const bottom = lowerEdgeAbove(size);
  const reach = width / 2 + PLACE.besideDisplay;
  const isNearBody = bottom - body.top <= (isUnder ? 0 : PLACE.air);
  return isNearBody && !displays.hasDisplayAt(x - reach, bottom - height, x + reach, bottom);
}

function levelClass(level: number): string {
  if (level >= 36) return 'l4';
  if (level >= 21) return 'l3';
  return level >= 11 ? 'l2' : 'l1';
}
