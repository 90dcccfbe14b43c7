// The first visit's guide: a card that explains one thing at a time, and a ring round what it speaks of.
import { leadCreature, S } from '../../../base/save';
import { setStyle } from '../../../base/ui/dom-writes';
import { html, type Markup } from '../../../base/ui/html';
import { creatureArtHTML } from '../../../base/ui/markup';
import { t } from '../../../game/core/texts';
import { artRect } from '../../../game/meta/sanctuary/footprints';
import { headquarters } from '../../../game/meta/sanctuary/placement';
import { facilitiesOf } from '../../../game/meta/sanctuary/records';
import { shifted } from '../../../game/meta/sanctuary/shapes';
import { type MapState, toScreen } from '../map/state';
import { advanceTutorial, LAST_STEP } from '../map/tutorial-step';

/**
 * Factors on the size of what is ringed. A button of 100 by 40 pixels gets a ring of 110 by 52.
 */
const ROOM_ROUND = { building: 1.05, buttonWidth: 1.1, buttonHeight: 1.3 };

/**
 * Needs an entry for each step from 1 to `LAST_STEP`, since `tutorialLines` calls what it finds
 * here without checking.
 */
const TEXTS: Record<number, () => string> = {
  1: () => t('sanctuary.tut.1'),
  2: () => t('sanctuary.tut.2'),
  3: () => t('sanctuary.tut.3'),
  4: () => t('sanctuary.tut.4'),
  5: () => t('sanctuary.tut.5'),
  6: () => t('sanctuary.tut.6'),
};

/** Once the world that it speaks of is there to be seen. */
export function isTaught({ tutorialStep, isWaitingFor3d }: MapState): boolean {
  // A step of 0, or one past the last, means that no guide is shown.
  return !isWaitingFor3d && tutorialStep > 0 && tutorialStep <= LAST_STEP;
}

/** The first is the heading, if there are several. */
export function tutorialLines(step: number): string[] {
  // Empty lines are dropped, so blank lines between paragraphs in a text do no harm. Call it only
  // with a step that `TEXTS` has.
  return TEXTS[step]().split('\n').filter(Boolean);
}

/** A tap anywhere on the card leads on. */
export function tutorialHTML(map: MapState): Markup {
  const step = map.tutorialStep;
  const lines = tutorialLines(step);
  // `shift` takes the heading out of `lines`, so it isn't repeated as a paragraph. A text of one
  // line has no heading: the line stays a paragraph and names the dialog too.
  const heading = lines.length > 1 ? lines.shift() : undefined;
  const lead = leadCreature();
  // Lit up to and including the current step: at step 3 the dots with index 0, 1 and 2 are on.
  const dots = Array.from(
    { length: LAST_STEP },
    (_, index) => html`<i class=${index < step ? 'on' : ''}></i>`,
  );
  // The click is handled on the card alone. The button inside has no handler of its own, since its
  // click bubbles up; a second one would ask for the step to advance twice.
  return html`<i class="sc-ring"></i>
    <div class="panel sc-card" role="dialog" aria-live="polite" aria-label=${heading ?? lines[0]} @click=${() => advanceTutorial(map, step)}>
      ${lead && creatureArtHTML(lead, { className: 'sc-guide', alt: '' })}
      <span class="sc-dots">${dots}</span>
      ${heading && html`<h2 class="title">${heading}</h2>`}
      ${lines.map((line) => html`<p>${line}</p>`)}
      <button type="button" class="btn primary small" data-tutorial=${step}>${step === LAST_STEP ? t('sanctuary.tut.done') : t('sanctuary.tut.next')}</button>
    </div>`;
}

/** Follows the map, so it is placed for every frame. */
export function placeRing(map: MapState, controls: HTMLElement): void {
  // Looked up each time, because the ring isn't always there: `controlsHTML` leaves out the guide
  // while a facility is selected.
  const ring = controls.querySelector<HTMLElement>('.sc-ring');
  if (!ring) return;
  // Only steps 1 and 2 point at something. For the later ones `aroundBuildButton` returns null,
  // and the ring is hidden while the card stays.
  const around = map.tutorialStep === 1 ? aroundHeadquarters(map) : aroundBuildButton(map, controls);
  ring.hidden = around === null;
  if (!around) return;
  setStyle(ring, '--x', `${around.x.toFixed(1)}px`);
  setStyle(ring, '--y', `${around.y.toFixed(1)}px`);
  setStyle(ring, '--w', `${Math.round(around.width)}px`);
  setStyle(ring, '--h', `${Math.round(around.height)}px`);
}

function aroundHeadquarters(map: MapState) {
  const hq = headquarters(facilitiesOf(S));
  if (!hq) return null;
  const { x0, y0, x1, y1 } = shifted(artRect(hq.type, hq.level), hq);
  // A square on the longer side, in screen pixels. Art of 80 by 120 map units at scale 2 gives 120
  // * 2 * 1.05 = 252.
  const side = Math.max(x1 - x0, y1 - y0) * map.scale * ROOM_ROUND.building;
  return { ...toScreen(map, { x: (x0 + x1) / 2, y: (y0 + y1) / 2 }), width: side, height: side };
}

function aroundBuildButton(map: MapState, controls: HTMLElement) {
  const button = map.tutorialStep === 2 && controls.querySelector('[data-control="build"]');
  const box = button ? button.getBoundingClientRect() : undefined;
  // Covers three cases at once: another step, no build button in the markup, and a button that has
  // no width because it isn't laid out.
  if (!box?.width) return null;
  const origin = controls.getBoundingClientRect();
  // The centre, counted from the corner of the controls and not of the window. A button at 200
  // that is 100 wide, in controls that start at 20, gives x = 230.
  return {
    x: box.left + box.width / 2 - origin.left,
    y: box.top + box.height / 2 - origin.top,
    width: box.width * ROOM_ROUND.buttonWidth,
    height: box.height * ROOM_ROUND.buttonHeight,
  };
}
