// Numbers that count up, and rewards that fly to where they belong.
import { AsyncDirective, directive } from 'lit-html/async-directive.js';
import { clamp01, lerp } from '../../../game/core/numbers';
import { fmtInt } from '../../../game/core/texts';
import { type End, Lifetime } from '../../platform/lifetime';
import { type Content, elementOf, html } from '../html';
import { reducedMotion } from './motion';

interface Count {
  from: number;
  to: number;
  ms: number;
  /** The first value stands for this long before it moves. */
  waitMs?: number;
  format?(value: number): string;
}

export const GAIN_COUNT_MS = 1150;
/** Frames stand still on a hidden page, so a timer finishes the count this long after it is due. */
const SAFETY_MS = 120;
const FLIGHT = { ms: 560, scale: 0.45, opacity: 0.25 };

const counts = new WeakMap<Node, End>();

/** Counts in a node that no template writes to. A newer count there ends the older; the end stops it where it is. */
export function countUp(node: Node | null, { from, to, ms, waitMs = 0, format = fmtInt }: Count): End {
  const lifetime = new Lifetime('countUp');
  const end = () => lifetime.end();
  if (!node) return end;
  counts.get(node)?.();
  counts.set(node, end);
  const startsAt = performance.now() + waitMs;
  const show = (share: number) => {
    node.textContent = format(Math.round(lerp(from, to, 1 - (1 - share) ** 3)));
    if (share === 1) end();
  };
  lifetime.frames(() => show(clamp01((performance.now() - startsAt) / ms)));
  lifetime.after(waitMs + ms + SAFETY_MS, () => show(1));
  show(from === to || ms === 0 || reducedMotion() ? 1 : 0);
  return end;
}

/** Told of a gain before it counts. Answers with the milliseconds until the count may begin. */
type AnnounceGain = (gain: number, node: Text) => number;

class Counted extends AsyncDirective {
  private readonly text = document.createTextNode('');
  private target?: number;
  private shown = 0;

  render(
    value: number,
    format: (value: number) => string = fmtInt,
    ms = GAIN_COUNT_MS,
    announce?: AnnounceGain,
  ): Text {
    if (value === this.target) return this.text;
    const from = this.target !== undefined && value > this.shown ? this.shown : value;
    this.target = value;
    const noteAndFormat = (shown: number) => {
      this.shown = shown;
      return format(shown);
    };
    const waitMs = (value > from && announce?.(value - from, this.text)) || 0;
    countUp(this.text, { from, to: value, ms, waitMs, format: noteAndFormat });
    return this.text;
  }

  protected override disconnected(): void {
    counts.get(this.text)?.();
  }
}

/** In a template: a number that counts up whenever it has risen since the last drawing. */
export const counted = directive(Counted);

/** Flies `content` from a point of the page to the middle of `target`. Answers with the time it takes; 0 when it cannot. */
export function flyReward(from: { x: number; y: number }, target: Element, content: Content): number {
  const box = target.getBoundingClientRect();
  if (!box.width || reducedMotion()) return 0;
  const chip = elementOf(
    html`<div class="mv-fly" aria-hidden="true" style="left:${from.x}px;top:${from.y}px">${content}</div>`,
  );
  const way = `translate(${box.left + box.width / 2 - from.x}px, ${box.top + box.height / 2 - from.y}px)`;
  document.body.append(chip);
  chip.animate(
    { transform: `${way} scale(${FLIGHT.scale})`, opacity: FLIGHT.opacity },
    { duration: FLIGHT.ms, easing: 'ease-in', fill: 'forwards' },
  );
  setTimeout(() => chip.remove(), FLIGHT.ms);
  return FLIGHT.ms;
}
