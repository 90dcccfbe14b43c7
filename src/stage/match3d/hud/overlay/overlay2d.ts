// A canvas over the HUD for what is painted rather than laid out: the FIGHT banner, the combo band,
// the knock-out feed and the finale. While none of them runs it is hidden and costs nothing.

import { assetUrl } from '../../../../base/platform/assets';
import { easeOut } from '../../../../game/core/easing';
import { clamp01 } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { reduceMotionOn } from '../../../kit3d/switches';
import { add, show } from '../screen/dom';
import type { Measured, Viewport } from '../screen/viewport';
import { matchText } from '../texts';
import { FEED, type KnockOut, KoBanner } from './ko-banner';
import { FINALE_LINE, type FinaleKind, finaleSize, koFinale } from './ko-finale';
import { PLATE } from './ko-plate';
import { downward, inkedText, type Pen, useFont } from './lettering';

interface Band {
  text: string;
  colour: string;
  age: number;
  duration: number;
  /** Chosen when it first shows. */
  top?: number;
}

const FIGHT = {
  slide: 0.35,
  duration: 2.6,
  calmFade: 0.2,
  letters: ['#fff6d6', '#ffd86b', '#ff9f1c'],
} as const;
const BAND = { line: 0.36, height: 56, textSize: 28, edgeShare: 0.12, drop: 16, opacity: 0.93 } as const;
/**
 * The knock-out plate is slim on a wide screen. There it lies in the top row, over the mode's block, when someone stands
 * where it usually hangs. On a phone someone nearly always does, or soon will.
 */
const PLATE_SCALE = { upright: 0.84, sideways: 0.66 } as const;
const TOP_ROW = { above: 4, beside: 6, alwaysBelowHeight: 500 } as const;
/** A name and its bar, under the plate's usual place, and a step of their fighter toward it. */
const NAME_ROOM = 44;
/** A name under its fighter, over the knock-out feed. */
const FEED_NAME_ROOM = 22;
const FEED_ROWS = Array.from({ length: FEED.rows }, (_, row) => row);
const MOST_PIXEL_RATIO = 2;
/** The window that the banners leave over the own fighter: its radius in body sizes, and the share that is fully clear. */
const HERO_WINDOW = { radius: 0.75, clear: 0.6 } as const;

type HidesFighter = (left: number, top: number, right: number, bottom: number) => boolean;

export class Overlay2d {
  /** The mode's block under the pill, which the knock-out plate keeps clear of. */
  modeBlock: Readonly<Measured> | undefined;
  readonly knockOuts = new KoBanner();
  private readonly canvas: HTMLCanvasElement;
  /** What the canvas shows. */
  private readonly sheet: HTMLCanvasElement | OffscreenCanvas;
  private readonly pen: Pen | null;
  private readonly bandImage = new Image();
  private band: Band | undefined;
  private fightBanner: { age: number; size: number; y: number } | undefined;
  /** Places are chosen when a banner starts, so that none trembles with the fighter it avoids. */
  private readonly plate = { top: 0, scale: 1, isInTopRow: false };
  private finaleLine = 0;
  /** The upper right one of the knock-out feed. */
  private readonly feedCorner = { x: 0, y: 0 };
  /** The one that the feed begins in. */
  private feedRow = 0;

  constructor(
    root: HTMLElement,
    private readonly viewport: Viewport,
    private readonly pill: Readonly<Measured>,
    private readonly pauseButton: Readonly<Measured>,
    private readonly ownCard: Readonly<Measured>,
  ) {
    this.canvas = add(root, 'canvas', 'ov2d');
    this.sheet = sheetOf(this.canvas);
    this.pen = this.sheet.getContext('2d');
    this.bandImage.src = assetUrl('/assets/ui/killstreak-band.webp');
  }

  /** `hidesFighter` tells of a place on the screen whether someone stands behind it. */
  koPush(entry: KnockOut, hidesFighter: HidesFighter): void {
    this.knockOuts.push(entry);
    if (entry.hero) this.placePlate(hidesFighter);
    else this.clearFeed(hidesFighter);
  }

  /** Whether the plate lies over the mode's block in the top centre, which then leaves. */
  get takesTopRow(): boolean {
    return this.plate.isInTopRow && this.knockOuts.plate !== undefined;
  }

  fight(): void {
    const { width, height } = this.viewport;
    const size = Math.max(40, 0.15 * Math.min(width, height));
    const wanted = Math.max(0.27 * height, 66 + 0.55 * size) - size / 2;
    this.fightBanner = {
      age: 0,
      size,
      y: this.viewport.laneClearOfHero(wanted, size, this.chipsBottom()) + size / 2,
    };
  }

  /** Replaces a running band; the closing word keeps that place for itself. */
  callout(text: string, colour: string, duration: number): void {
    if (koFinale.active()) return;
    this.band = { text, colour, age: 0, duration };
  }

  finale(kind: FinaleKind): void {
    const { viewport } = this;
    this.band = undefined;
    const size = finaleSize(kind, viewport.width, viewport.height);
    this.finaleLine =
      viewport.laneClearOfHero(FINALE_LINE * viewport.height - size / 2, size, this.chipsBottom()) + size / 2;
    koFinale.start({ kind, word: kind === 'victory' ? matchText('res.bannerVictory') : undefined });
  }

  /** The lower edge of the chips in the top centre and of what is being painted under them. */
  takenUntil(): number {
    const { band, fightBanner } = this;
    const { scale } = this.viewport;
    return Math.max(
      this.chipsBottom(),
      this.knockOuts.plate ? this.plate.top + PLATE.room * this.plate.scale : 0,
      band?.top === undefined ? 0 : band.top + BAND.height * scale,
      fightBanner ? fightBanner.y + fightBanner.size / 2 : 0,
    );
  }

  /** Whether a word in this place would shimmer through the band or be cut by the knock-out plate or feed. */
  hidesText(left: number, top: number, right: number, bottom: number): boolean {
    const bandTop = this.knockOuts.plate ? undefined : this.band?.top;
    const isInBand =
      bandTop !== undefined && top < bandTop + BAND.height * this.viewport.scale && bottom > bandTop;
    return isInBand || this.hasKnockOutAt(left, top, right, bottom);
  }

  /** Whether the knock-out plate or feed lies there. */
  hasKnockOutAt(left: number, top: number, right: number, bottom: number): boolean {
    const { knockOuts, feedCorner, viewport, plate } = this;
    const { scale } = viewport;
    const plateRoom = (knockOuts.plate?.streak ?? 0) >= 2 ? PLATE.room : PLATE.portrait;
    if (knockOuts.plate && top < plate.top + plateRoom * plate.scale && bottom > plate.top) {
      const middle = viewport.width / 2;
      const reach = this.plateReach();
      if (left < middle + reach && right > middle - reach) return true;
    }
    const { width, height } = knockOuts.feedSize;
    const { x, y } = feedCorner;
    return height > 0 && left < x && right > x - width * scale && top < y + height * scale && bottom > y;
  }

  draw(dt: number): void {
    const { pen, knockOuts, feedCorner } = this;
    const { width, height, scale, safe } = this.viewport;
    const busy =
      knockOuts.active() || koFinale.active() || this.fightBanner !== undefined || this.band !== undefined;
    const ratio = Math.min(MOST_PIXEL_RATIO, devicePixelRatio || 1);
    if (pen) this.fitSheet(pen, ratio);
    if (!show(this.canvas, busy) || !pen) return;

    pen.setTransform(ratio, 0, 0, ratio, 0, 0);
    pen.clearRect(0, 0, width, height);
    // The band waits for the plate of the knock-out that caused it: both want the same strip of the screen.
    if (this.band && !knockOuts.plate) this.drawBand(pen, this.band, dt);
    feedCorner.x = width - Math.max(10 * scale, safe.right);
    if (knockOuts.feed.length === 0) this.feedRow = 0;
    feedCorner.y = this.feedTop() + this.feedRow * FEED.row * scale;
    const { top: plateTop, scale: plateScale } = this.plate;
    const { x: feedRight, y: feedTop } = feedCorner;
    knockOuts.draw(pen, width, { scale, feedTop, feedRight, plateTop, plateScale });
    this.drawFight(pen, dt);
    this.uncoverHero(pen);
    koFinale.draw(pen, width, height, this.finaleLine);
  }

  dispose(): void {
    koFinale.clear();
    this.canvas.remove();
  }

  /** The knock-out feed moves down, and gets shorter, when it would lie over a fighter or its name. */
  clearFeed(hidesFighter: HidesFighter): void {
    const { feed } = this.knockOuts;
    const hides = (row: number) => this.feedHides(row, Math.min(feed.length, FEED.rows - row), hidesFighter);
    if (feed.length === 0) return;
    const freeRow = hides(this.feedRow) ? FEED_ROWS.find((row) => !hides(row)) : this.feedRow;
    this.feedRow = freeRow ?? 0;
    this.knockOuts.keepLatest(freeRow === undefined ? 1 : FEED.rows - freeRow);
  }

  private feedHides(row: number, count: number, hidesFighter: HidesFighter): boolean {
    const { scale, width } = this.viewport;
    const right = this.feedCorner.x || width;
    const top = this.feedTop() + row * FEED.row * scale;
    const left = right - this.knockOuts.feedSize.width * scale;
    return hidesFighter(left, top - FEED_NAME_ROOM * scale, right, top + count * FEED.row * scale);
  }

  private feedTop(): number {
    const { scale, safe } = this.viewport;
    return Math.max(safe.top, this.pauseButton.bottom) + 8 * scale;
  }

  private placePlate(hidesFighter: HidesFighter): void {
    const { plate, viewport, ownCard } = this;
    const rightChip = this.pill.width > 0 ? this.pill : this.pauseButton;
    const { width, height, safe } = viewport;
    plate.scale = viewport.scale * PLATE_SCALE[width > height ? 'sideways' : 'upright'];
    const room = PLATE.room * plate.scale;
    const reach = this.plateReach();
    // Upright it is as wide as the screen, and must leave the player's shots in view.
    const ownBottom = width / 2 - reach < ownCard.right ? ownCard.bottom : 0;
    const usual = Math.max(this.chipsBottom(), ownBottom) + 8 * viewport.scale;
    const free = Math.min(width / 2 - ownCard.right, rightChip.left - width / 2);
    plate.isInTopRow =
      free - TOP_ROW.beside * viewport.scale >= reach &&
      (height < TOP_ROW.alwaysBelowHeight ||
        hidesFighter(width / 2 - reach, usual, width / 2 + reach, usual + room + NAME_ROOM * viewport.scale));
    plate.top = plate.isInTopRow
      ? safe.top + TOP_ROW.above * viewport.scale
      : viewport.laneClearOfHero(usual, room);
  }

  /** Half the plate's width on the screen. */
  private plateReach(): number {
    return Math.min(this.viewport.width - 32, PLATE.widest * this.plate.scale) / 2;
  }

  private chipsBottom(): number {
    return Math.max(
      this.pill.bottom || this.viewport.safe.top + 46,
      this.modeBlock?.height ? this.modeBlock.bottom : 0,
    );
  }

  /** Done while nothing runs, since the browser takes some milliseconds to make the new sheet. */
  private fitSheet(pen: Pen, ratio: number): void {
    const width = Math.round(this.viewport.width * ratio);
    const height = Math.round(this.viewport.height * ratio);
    if (this.sheet.width === width && this.sheet.height === height) return;
    setFields(this.sheet, { width, height });
    pen.clearRect(0, 0, width, height);
  }

  /** A banner keeps its lane, so the fighter can still run in behind it. */
  private uncoverHero(pen: Pen): void {
    const { left, top, right, bottom } = this.viewport.hero;
    const radius = HERO_WINDOW.radius * Math.max(right - left, bottom - top);
    if (!(radius > 0)) return;
    const x = (left + right) / 2;
    const y = (top + bottom) / 2;
    const eraser = pen.createRadialGradient(x, y, HERO_WINDOW.clear * radius, x, y, radius);
    eraser.addColorStop(0, '#000');
    eraser.addColorStop(1, '#0000');
    pen.save();
    pen.globalCompositeOperation = 'destination-out';
    pen.fillStyle = eraser;
    pen.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
    pen.restore();
  }

  private drawBand(pen: Pen, band: Band, dt: number): void {
    band.age += dt;
    const progress = band.age / band.duration;
    if (progress >= 1) {
      this.band = undefined;
      return;
    }
    const { width, scale } = this.viewport;
    const height = BAND.height * scale;
    const calm = reduceMotionOn();
    const drop = calm ? 0 : BAND.drop * (1 - easeOut(progress / BAND.edgeShare));
    const presence = clamp01(Math.min(progress, 1 - progress) / BAND.edgeShare);
    band.top ??= this.viewport.laneClearOfHero(
      this.viewport.height * BAND.line - height / 2,
      height,
      Math.max(this.chipsBottom(), this.ownCard.bottom),
    );
    const y = band.top + height / 2 - drop;
    pen.save();
    // It opens and shuts like an eye: a word that is half faded cannot be read, and only dirties the picture.
    pen.globalAlpha = BAND.opacity * (calm ? presence : 1);
    pen.translate(0, y);
    if (!calm) pen.scale(1, easeOut(presence));
    pen.fillStyle = 'rgb(14 30 40 / 0.72)';
    if (this.bandImage.naturalWidth > 0) pen.drawImage(this.bandImage, 0, -height / 2, width, height);
    else pen.fillRect(0, -height / 2, width, height);
    const size = BAND.textSize * scale;
    useFont(pen, size);
    inkedText(
      pen,
      band.text,
      width / 2,
      0,
      5 * scale,
      downward(pen, -size / 2, size / 3, ['#fff7e6', band.colour]),
    );
    pen.restore();
  }

  private drawFight(pen: Pen, dt: number): void {
    if (!this.fightBanner) return;
    const { age, size, y } = this.fightBanner;
    const { width } = this.viewport;
    this.fightBanner.age += dt;
    if (age >= FIGHT.duration) this.fightBanner = undefined;
    const calm = reduceMotionOn();
    const x = width / 2 + (calm ? 0 : fightSlide(age) * (0.9 * width + 300));
    pen.save();
    if (calm) pen.globalAlpha = clamp01(Math.min(age, FIGHT.duration - age) / FIGHT.calmFade);
    useFont(pen, size);
    const gold = downward(pen, y - size / 2, y + size / 2, FIGHT.letters);
    inkedText(pen, matchText('hud.fight'), x, y, Math.max(5, 0.16 * size), gold);
    pen.restore();
  }
}

/**
 * Choosing a font on a canvas that stands in the page makes the browser bring all the page's styles up to date at once,
 * in every frame of a banner. One that has given its picture away needs none of that.
 */
function sheetOf(canvas: HTMLCanvasElement): HTMLCanvasElement | OffscreenCanvas {
  return canvas.transferControlToOffscreen?.() ?? canvas;
}

/** From -1 (off to the left) over 0 to 1. */
function fightSlide(age: number): number {
  const leaving = clamp01(1 - (FIGHT.duration - age) / FIGHT.slide);
  return easeOut(age / FIGHT.slide) - 1 + leaving ** 3;
}
