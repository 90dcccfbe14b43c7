// One loading veil: the map's art, the hero, the rivals, a tip and a bar that never moves back.
import { cssHex } from '../../../game/core/colour';
import { hostWindow } from '../../platform/address';
import { assetUrl } from '../../platform/assets';
import { tips, tipText } from './tips';

/** The paths of a creature's pictures, best first, and the colour of the light around it. */
interface Portrait {
  urls: readonly string[];
  glow?: string;
}

export interface VeilContent {
  label?: string;
  /** 0xRRGGBB or "#…". */
  accent?: number | string;
  zIndex?: number;
  mode?: string;
  map?: string;
  /** Every list of pictures (paths, not yet resolved) is tried in order until one loads. */
  backdrop?: readonly string[];
  /** The path of a tile: the floor that everyone stands on. */
  ground?: string;
  hero?: Portrait;
  foes?: readonly Portrait[];
  tip?: string;
  /** Appear without fading in. */
  instant?: boolean;
}

/** What a player is reading on a veil, and how far its bar has come. */
interface VeilWords {
  mode: string;
  map: string;
  tip: string;
  progress: number;
}

const DEFAULT_ACCENT = '#ffb347';
const FOES = { shown: 4, staggerSeconds: 0.08 } as const;
const CREEP = { everyMs: 140, share: 0.06, goal: 0.92 } as const;
const FADE_MS = 300;

let latest: LoadVeil | undefined;

/** Nothing once it fades: its bar is full by then. */
export function wordsOfVeil(): VeilWords | undefined {
  return latest?.el.matches('.on:not(.out)') ? latest.words : undefined;
}

export class LoadVeil {
  readonly el = child(undefined, 'mvLV');
  private readonly picture = child(this.el, 'mvLV-bg');
  private readonly top = child(this.el, 'mvLV-top');
  private readonly modeLine = child(this.top, 'mvLV-mode');
  private readonly mapLine = child(this.top, 'mvLV-map');
  private readonly rule = child(this.top, 'mvLV-rule');
  private readonly cast = child(this.el, 'mvLV-cast');
  private readonly foeRow = child(this.cast, 'mvLV-foes');
  private readonly foot = child(this.el, 'mvLV-foot');
  private readonly tipLine = child(this.foot, 'mvLV-tip');
  private readonly bar = child(this.foot, 'mvLV-bar');
  private readonly fill = child(this.bar, 'mvLV-fill');
  private readonly labelLine = child(this.foot, 'mvLV-label');
  private hero?: HTMLImageElement;
  private progress = 0;
  /** Where the bar stood when this veil took over from the app's. */
  private begunAt = 0;
  private tipPosition = Math.floor(Math.random() * tips.length);
  private backdropRequest = 0;
  private hideTimer?: ReturnType<typeof setTimeout>;
  private creepTimer?: ReturnType<typeof setInterval>;

  constructor() {
    this.top.before(child(undefined, 'mvLV-shade'));
    this.bar.setAttribute('role', 'progressbar');
  }

  show(content: VeilContent = {}): void {
    clearTimeout(this.hideTimer);
    latest = this;
    // The match page's veil comes to lie on the app's, and the player reads on.
    const below = hostWindow()?.MVLoadVeil?.words();
    this.el.style.setProperty('--accent', accentColour(content.accent));
    if (content.zIndex !== undefined) this.el.style.zIndex = String(content.zIndex);
    writeLine(this.modeLine, below?.mode || content.mode);
    this.title(below?.map || content.map);
    this.dropPictures();
    this.backdrop(content.backdrop ?? []);
    this.layGround(content.ground);
    this.showHero(content.hero);
    this.showFoes(content.foes ?? []);
    this.tipLine.textContent = below?.tip ?? content.tip ?? tipText(this.tipPosition++);
    this.label(content.label);
    this.begunAt = below?.progress ?? 0;
    this.reset();
    this.el.classList.toggle('instant', Boolean(content.instant));
    this.el.classList.remove('out');
    this.el.classList.add('on');
  }

  get words(): VeilWords {
    const [mode, map, tip] = [this.modeLine, this.mapLine, this.tipLine].map(
      (line) => line.textContent ?? '',
    );
    return { mode, map, tip, progress: this.progress };
  }

  /** A later call wins over one that is still loading. */
  backdrop(urls: readonly string[]): void {
    const request = ++this.backdropRequest;
    const probe = new Image();
    const onLoad = () => {
      this.picture.style.backgroundImage = cssUrl(probe.src);
      this.picture.classList.add('in');
    };
    loadFirst(probe, urls, onLoad, () => request === this.backdropRequest);
  }

  title(text?: string): void {
    writeLine(this.mapLine, text);
    this.rule.hidden = Boolean(this.mapLine.hidden && this.modeLine.hidden);
  }

  set(fraction: number, label?: string): void {
    this.moveBar(this.begunAt + (1 - this.begunAt) * Math.min(1, Number(fraction) || 0));
    if (label) this.label(label);
  }

  label(text?: string): void {
    this.labelLine.textContent = text ?? '';
    this.bar.setAttribute('aria-label', text ?? this.mapLine.textContent ?? '');
  }

  reset(): void {
    this.drawBar(this.begunAt);
  }

  /** Keeps the bar moving while nobody knows how far the work has come. */
  creep(on: boolean): void {
    clearInterval(this.creepTimer);
    if (!on) return;
    this.creepTimer = setInterval(
      () => this.moveBar(this.progress + (CREEP.goal - this.progress) * CREEP.share),
      CREEP.everyMs,
    );
  }

  hide(ms = FADE_MS): void {
    if (!this.el.classList.contains('on')) return;
    this.creep(false);
    this.el.classList.add('out');
    clearTimeout(this.hideTimer);
    this.hideTimer = setTimeout(() => this.hideNow(), ms);
  }

  hideNow(): void {
    this.creep(false);
    clearTimeout(this.hideTimer);
    this.el.classList.remove('on', 'out');
    this.dropPictures();
  }

  remove(): void {
    this.hideNow();
    this.el.remove();
  }

  private moveBar(progress: number): void {
    this.drawBar(Math.max(this.progress, progress));
  }

  private drawBar(progress: number): void {
    this.progress = progress;
    const percent = Math.round(progress * 100);
    this.fill.style.setProperty('--progress', `${percent}%`);
    this.bar.setAttribute('aria-valuenow', String(percent));
  }

  /** Unseen, they would stay decoded through the whole match. */
  private dropPictures(): void {
    this.backdropRequest++;
    this.picture.classList.remove('in');
    this.picture.style.backgroundImage = '';
    this.layGround();
    this.hero?.remove();
    this.foeRow.replaceChildren();
  }

  private layGround(path?: string): void {
    this.picture.classList.toggle('has-ground', Boolean(path));
    this.picture.style.setProperty('--ground', path ? cssUrl(assetUrl(path)) : '');
  }

  private showHero({ urls, glow }: Portrait = { urls: [] }): void {
    this.cast.style.setProperty('--hero-light', glow ?? 'var(--accent)');
    this.hero = portrait('mvLV-hero');
    this.foeRow.before(this.hero);
    showFirst(this.hero, urls);
  }

  private showFoes(foes: NonNullable<VeilContent['foes']>): void {
    const crowd = child(this.foeRow, 'mvLV-crowd');
    this.cast.style.setProperty('--foe-light', foes[0]?.glow ?? 'var(--accent)');
    for (const [position, { urls }] of foes.entries()) {
      const isShown = position < FOES.shown;
      const image = portrait(isShown ? 'mvLV-foe' : 'mvLV-shape');
      image.style.animationDelay = `${position * FOES.staggerSeconds}s`;
      (isShown ? this.foeRow : crowd).append(image);
      showFirst(image, urls);
    }
    if (foes.length > FOES.shown)
      child(this.foeRow, 'mvLV-more').textContent = `+${foes.length - FOES.shown}`;
  }
}

/** A veil shows its pictures in its first frame as long as these images are kept. */
export function preloadPictures({ backdrop, hero, foes = [] }: VeilContent): HTMLImageElement[] {
  const lists = [backdrop, hero?.urls, ...foes.slice(0, FOES.shown).map(({ urls }) => urls)];
  return lists.map((urls = []) => {
    const image = new Image();
    loadFirst(image, urls, () => undefined);
    return image;
  });
}

function child(parent: HTMLElement | undefined, className: string): HTMLElement {
  const element = document.createElement('div');
  element.className = className;
  parent?.append(element);
  return element;
}

function portrait(className: string): HTMLImageElement {
  const image = document.createElement('img');
  image.className = className;
  image.alt = '';
  return image;
}

function cssUrl(address: string): string {
  return `url(${JSON.stringify(address)})`;
}

function writeLine(line: HTMLElement, text?: string): void {
  line.textContent = text ?? '';
  line.hidden = !text;
}

function accentColour(accent: VeilContent['accent']): string {
  if (typeof accent === 'number') return cssHex(accent);
  return accent && /^#[0-9a-f]{3,8}$/i.test(accent) ? accent : DEFAULT_ACCENT;
}

function showFirst(image: HTMLImageElement, urls: readonly string[]): void {
  loadFirst(image, urls, () => image.classList.add('in'));
}

/** Points the image at each address in turn, and takes it off the page when none loads. */
function loadFirst(
  image: HTMLImageElement,
  urls: readonly string[],
  onLoad: () => void,
  stillWanted = () => true,
): void {
  const left = urls.filter(Boolean);
  const tryNext = () => {
    const url = left.shift();
    if (!url || !stillWanted()) return image.remove();
    image.src = assetUrl(url);
    // Building a match may keep the load event waiting for seconds.
    if (image.complete && image.naturalWidth > 0) onLoad();
  };
  image.onerror = tryNext;
  image.onload = () => {
    if (stillWanted()) onLoad();
  };
  tryNext();
}
