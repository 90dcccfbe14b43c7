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
/** A tag stands over its fighter, and beside it where the screen ends too soon: it never lies on the body that it names. */
type Spot = 'above' | 'right' | 'left';

/** What stands fixed on the screen. */
interface Displays {
  hidesText(left: number, top: number, right: number, bottom: number): boolean;
}

/** A fighter that brushes a bush's edge must not make its tag blink. */
const HOLD_SECONDS = { beforeHiding: 0.3, beforeShowing: 0.2 } as const;
const PILL_GAP = { beside: 14, below: 4 } as const;
/** To the screen's edge, where a tag stays while its fighter is half out. */
const EDGE_GAP = 3;
/**
 * At the screen's edge a tag sinks by the air between it and its body, and then moves beside it, while it is faded. A tail
 * that wags at that height must not send it to and fro: it goes back only after a while.
 */
const MOVE = { air: 8, gap: 2, fadeSeconds: 0.16, backAfterSeconds: 1.2 } as const;
/** Pixels to the displays, less than beside the pill. A hidden tag must come clear by more, or it would blink at an edge. */
const CLEARANCE = { shown: 10, hidden: 12, below: 2 } as const;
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
    const layer = add(root, 'div', 'hud-layer');
    this.tags = game.state.fighters.map((fighter) => new NameTag(layer, fighter, viewport));
  }

  /** A foreign tag shows only while all of it lies on the screen and clear of the displays: half a name cannot be read. */
  update(pill: Readonly<Measured>, displays: Displays, dt: number): void {
    const { game, viewport, space } = this;
    space.clear();
    for (let slot = 0; slot < this.tags.length; slot++) {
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
      const { width, height } = tag.size;
      const isSettled = tag.moveTo(this.spotFor(tag, displays), dt);
      const middle = (body.left + body.right) / 2;
      const bottom = Math.max(tag.spot === 'above' ? body.top : body.top + height, height + EDGE_GAP);
      const wanted =
        tag.spot === 'above'
          ? tagAvoidPill(middle, bottom, width, height, pill)
          : besideBody(tag.spot, width);
      const x = clamp(wanted, width / 2 + EDGE_GAP, viewport.width - width / 2 - EDGE_GAP);
      const [left, top, right] = [x - width / 2, bottom - height, x + width / 2];
      moveTo(tag.element, x, bottom);
      const gap = tag.isCovered ? CLEARANCE.hidden : CLEARANCE.shown;
      const liesOnBody = tag.spot === 'above' && bottom - body.top > (tag.isCovered ? 0 : MOVE.air);
      const isOutside = middle < 0 || middle > viewport.width || body.bottom < height || liesOnBody;
      tag.isCovered =
        !isHero && (isOutside || displays.hidesText(left - gap, top - CLEARANCE.below, right + gap, bottom));
      setOpacity(tag.element, tag.isCovered || !isSettled ? 0 : 1);
      if (tag.isCovered) continue;
      const coversHero = overlaps(viewport.hero, left, top, right, bottom);
      const shy = !isHero && (coversHero || !space.take(left, top, right, bottom));
      tag.element.classList.toggle('shy', shy);
    }
  }

  /** Where the tag of the fighter in `body` has room. */
  private spotFor({ spot, size: { width, height } }: NameTag, displays: Displays): Spot {
    const room = height + EDGE_GAP - (spot === 'above' ? MOVE.air : 0);
    if (body.top >= room) return 'above';
    const bottom = Math.max(body.top + height, height + EDGE_GAP);
    const hasRoom = (side: Spot) => {
      const x = besideBody(side, width);
      const [left, right] = [x - width / 2, x + width / 2];
      const isOnScreen = left >= EDGE_GAP && right <= this.viewport.width - EDGE_GAP;
      return isOnScreen && !displays.hidesText(left, bottom - height, right, bottom);
    };
    const sides: Spot[] = spot === 'left' ? ['left', 'right'] : ['right', 'left'];
    return sides.find(hasRoom) ?? 'above';
  }

  private sideOf(slot: number): Side {
    if (this.isMe(slot)) return 'me';
    return slot === this.game.heroIdx || this.game.isAlly(slot) ? 'ally' : 'foe';
  }
}

class NameTag {
  readonly element: HTMLElement;
  readonly size: Readonly<Measured>;
  isCovered = false;
  spot: Spot = 'above';
  private readonly advantage: HTMLElement;
  private readonly name: HTMLElement;
  private readonly fill: HTMLElement;
  private readonly beganHuman: boolean;
  private level: HealthLevel = 'full';
  private shown = true;
  private hold = 0;
  private leaving = 0;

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

  /** Whether it may be seen, and is not on its way. */
  moveTo(spot: Spot, dt: number): boolean {
    const patience = this.spot === 'above' ? 0 : MOVE.backAfterSeconds;
    this.leaving = spot === this.spot ? 0 : this.leaving + dt;
    if (this.leaving < patience + MOVE.fadeSeconds) return this.leaving <= patience;
    this.spot = spot;
    this.leaving = 0;
    return true;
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

function besideBody(spot: Spot, width: number): number {
  const reach = width / 2 + MOVE.gap;
  return spot === 'left' ? body.left - reach : body.right + reach;
}

/** The x of a tag, whose bottom centre is given, moved sideways out of the players-left pill. */
export function tagAvoidPill(x: number, y: number, width: number, height: number, pill: Measured): number {
  const reach = width / 2 + PILL_GAP.beside;
  if (!pill.width || !width || !overlaps(pill, x - reach, y - height - PILL_GAP.below, x + reach, y))
    return x;
  const [left, right] = [pill.left - reach, pill.right + reach];
  return x - left < right - x ? left : right;
}

function levelClass(level: number): string {
  if (level >= 36) return 'l4';
  if (level >= 21) return 'l3';
  return level >= 11 ? 'l2' : 'l1';
}
