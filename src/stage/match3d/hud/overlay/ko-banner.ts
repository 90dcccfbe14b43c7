// Knock-outs over a running match: small cards at the upper right, and one big plate for those that concern the player.

import { easeOut, easeOutBack } from '../../../../game/core/easing';
import { clamp01, lerp } from '../../../../game/core/numbers';
import { reduceMotionOn } from '../../../kit3d/switches';
import { koFinale } from './ko-finale';
import { drawKoPlate, type KnockOut, PLATE } from './ko-plate';
import { outline, type Pen, seconds, slanted } from './lettering';
import { drawPortrait, drawSlashes, faceWidth, type KnockOutFighter, SIDE_COLOURS } from './portraits';

export type { KnockOut, KnockOutFighter };

interface KoLayout {
  scale: number;
  /** The upper right corner of the feed. */
  feedTop: number;
  feedRight: number;
  plateTop: number;
  plateScale: number;
}

type Shown = KnockOut & { at: number };

const SECONDS = { plate: 1.6, slideIn: 0.24, slideOut: 0.26, card: 2.4, cardIn: 0.18, cardOut: 0.3 } as const;
const CARD = { width: 110, height: 30, portrait: 30, slashes: 13, gap: 6, most: 3, leastScale: 0.5 } as const;
/** The room of the feed, in rows of phone pixels. */
export const FEED = { rows: CARD.most, row: CARD.height + CARD.gap } as const;
const LONGEST_NAME = 18;

export class KoBanner {
  plate: Shown | undefined;
  /** Newest first. */
  feed: Shown[] = [];

  push(entry: KnockOut): void {
    const { killer, victim } = entry;
    const shown = { ...entry, killer: killer && shortened(killer), victim: shortened(victim), at: seconds() };
    if (entry.hero) this.plate = shown;
    else this.feed = [shown, ...this.feed].slice(0, CARD.most);
  }

  keepLatest(count: number): void {
    this.feed.length = Math.min(count, this.feed.length);
  }

  active(): boolean {
    return this.plate !== undefined || this.feed.length > 0;
  }

  /** In phone pixels, from the feed's upper right corner. */
  get feedSize(): { width: number; height: number } {
    return { width: CARD.width, height: this.feed.length * FEED.row };
  }

  draw(pen: Pen, width: number, layout: KoLayout): void {
    const now = seconds();
    this.feed = this.feed.filter(({ at }) => now - at < SECONDS.card);
    if (this.plate && (now - this.plate.at >= SECONDS.plate || koFinale.active())) this.plate = undefined;
    const underPlate = this.plate && width / 2 + (PLATE.widest / 2) * layout.plateScale > feedLeft(layout);
    if (!underPlate)
      for (const [row, entry] of this.feed.entries()) drawCard(pen, entry, row, layout, now - entry.at);
    if (this.plate) drawPlate(pen, this.plate, width, layout, now - this.plate.at);
  }
}

/** Upright, the plate takes the whole width, and the cards wait until it has gone. */
function feedLeft({ feedRight, scale }: KoLayout): number {
  return feedRight - CARD.width * scale;
}

function shortened(fighter: KnockOutFighter): KnockOutFighter {
  return { ...fighter, name: [...fighter.name].slice(0, LONGEST_NAME).join('') };
}

function drawCard(pen: Pen, { killer, victim }: KnockOut, row: number, layout: KoLayout, age: number): void {
  const { width, height, portrait, gap } = CARD;
  const calm = reduceMotionOn();
  const leaving = (SECONDS.card - age) / SECONDS.cardOut;
  pen.save();
  if (calm) pen.globalAlpha = clamp01(Math.min(age / 0.12, leaving));
  pen.translate(layout.feedRight, layout.feedTop);
  pen.scale(layout.scale, layout.scale);
  pen.translate(0, height / 2 + row * (height + gap));
  // It grows from the screen's edge and shrinks back, so that no frame shows it cut off or half faded.
  const size = calm ? 1 : lerp(CARD.leastScale, 1, easeOut(age / SECONDS.cardIn)) * easeOut(leaving);
  pen.scale(size, size);
  pen.translate(-width / 2, 0);
  const ground = pen.createLinearGradient(-width / 2, 0, width / 2, 0);
  ground.addColorStop(0.42, SIDE_COLOURS[killer?.side ?? 'enemy'].main);
  ground.addColorStop(0.43, 'rgb(14 40 52 / 0.85)');
  slanted(pen, 0, 0, width - 4, height - 5, 4);
  pen.fillStyle = ground;
  pen.fill();
  outline(pen, 2);
  const aside = (width - faceWidth(portrait)) / 2;
  drawPortrait(pen, killer, -aside, portrait, { shows: 'face' });
  drawPortrait(pen, victim, aside, portrait, { shows: 'face', fallen: true });
  drawSlashes(pen, killer, CARD.slashes);
  pen.restore();
}

function drawPlate(pen: Pen, entry: KnockOut, width: number, layout: KoLayout, age: number): void {
  const calm = reduceMotionOn();
  const leaving = clamp01(1 - (SECONDS.plate - age) / SECONDS.slideOut);
  const slide = calm ? 0 : -0.55 * (1 - easeOutBack(age / SECONDS.slideIn));
  const scale = layout.plateScale;
  pen.save();
  if (calm) pen.globalAlpha = clamp01(age / 0.15) * (1 - leaving ** 4);
  pen.translate(width * (0.5 + slide), layout.plateTop + (PLATE.portrait / 2) * scale);
  // It shuts where it hangs: leaving to the side it would cross the pause button.
  pen.scale(scale, scale * (calm ? 1 : easeOut(1 - leaving)));
  drawKoPlate(pen, entry, Math.min((width - 32) / scale, PLATE.widest), calm ? SECONDS.plate : age);
  pen.restore();
}
