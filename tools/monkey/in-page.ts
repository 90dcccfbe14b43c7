// What the monkey sees. These functions are sent into the page, so they use nothing from outside themselves.

/** Something that can be pressed at this very point: nothing lies over it there. */
export interface Target {
  /** The same control keeps its name over redraws and runs, which is how the monkey knows what is new to it. */
  name: string;
  /** Forty hats in a list are one family. */
  family: string;
  kind: 'button' | 'field' | 'choice' | 'canvas';
  x: number;
  y: number;
}

export interface Sight {
  view: string;
  /** By the name of their outermost box; empty on a bare screen. */
  layers: string;
  targets: Target[];
  isBusy: boolean;
}

export function look(): Sight {
  const PRESSABLE =
    'button, a[href], input, select, textarea, canvas, summary, label, [role="button"], [role="tab"], [data-tap]';
  const MAX_WORDS = 40;

  function pointOn(element: Element): { x: number; y: number } | undefined {
    const { left, top, right, bottom } = element.getBoundingClientRect();
    const [seenLeft, seenTop] = [Math.max(left, 0), Math.max(top, 0)];
    const [seenRight, seenBottom] = [Math.min(right, innerWidth), Math.min(bottom, innerHeight)];
    if (seenRight - seenLeft < 4 || seenBottom - seenTop < 4) return undefined;
    const x = Math.round((seenLeft + seenRight) / 2);
    const y = Math.round((seenTop + seenBottom) / 2);
    const hit = document.elementFromPoint(x, y);
    return hit && (element.contains(hit) || hit.contains(element)) ? { x, y } : undefined;
  }

  function familyOf({ id, className, tagName }: Element): string {
    return `${tagName.toLowerCase()}.${id || (typeof className === 'string' ? className.split(' ')[0] : '')}`;
  }

  function wordsOn(element: Element): string {
    const words = element.getAttribute('aria-label') ?? element.textContent ?? '';
    return words
      .replace(/[\d.,:]+/g, '#')
      .replace(/\s+/g, ' ')
      .trim()
      .slice(0, MAX_WORDS);
  }

  function kindOf(element: Element): Target['kind'] {
    if (element instanceof HTMLCanvasElement) return 'canvas';
    if (element instanceof HTMLSelectElement) return 'choice';
    if (element instanceof HTMLTextAreaElement) return 'field';
    const isText = element instanceof HTMLInputElement && /^(text|search|email|tel|url)$/.test(element.type);
    return isText ? 'field' : 'button';
  }

  const targets = [...document.querySelectorAll(PRESSABLE)]
    .filter((element) => !element.matches(':disabled') && !element.closest('[inert]'))
    .filter((element) => element.checkVisibility({ visibilityProperty: true }))
    .flatMap((element): Target[] => {
      const point = pointOn(element);
      if (!point) return [];
      const family = familyOf(element);
      return [{ name: `${family} ${wordsOn(element)}`, family, kind: kindOf(element), ...point }];
    });
  const layers = [...document.querySelectorAll('[role="dialog"], .mv-full')].map(
    ({ id, className }) => id || String(className).split(' ')[0],
  );
  return {
    view: document.body?.dataset.view ?? '',
    layers: [...new Set(layers)].join('+'),
    targets,
    isBusy: document.body?.ariaBusy === 'true' || Boolean(document.querySelector('#mvSplash')),
  };
}

/** Makes the game's own chance repeatable. */
export function seedChance(seed: number): void {
  const LARGEST = 2 ** 31 - 1;
  let state = 1 + (seed % (LARGEST - 1));
  Math.random = () => {
    state = (state * 48_271) % LARGEST;
    return state / LARGEST;
  };
}
