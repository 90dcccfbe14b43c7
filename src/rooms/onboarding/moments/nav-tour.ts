// The tour of the tabs: one lit at a time, the rest of the screen dark and out of reach. Escape ends it.
import { sanctuaryIsHome } from '../../../base/ui/frame/locks';
import { setFields } from '../../../game/core/records';
import './nav-tour.css';
import { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { elementOf, html, renderInto } from '../../../base/ui/html';
import { go } from '../../../base/ui/navigation';
import { ask } from '../../../base/ui/overlays';
import { byId } from '../../../base/ui/page';
import { t } from '../../../game/core/texts';
import { advance, isLean } from '../needs';

/**
 * The order here is the order of the tour. The profile is not listed because startNavTour adds it
 * at the end.
 */
const TABS = ['home', 'creatures', 'nursery', 'sanctuary', 'shop'] as const;
const MS = { afterTap: 260, beforePulse: 400, pulse: 4000 };

type Step = (typeof TABS)[number] | 'profile';

/**
 * Asks once per save. The mark is set before the question opens, so a reload with the question
 * unanswered does not bring it back. A lean guide sets the mark too and then leaves without
 * asking.
 */
export function askFirstTimeNavTutorial(): void {
  if (S.navTutorialAsked) return;
  advance((save) => setFields(save, { navTutorialAsked: true }));
  if (isLean()) return;
  const words = { title: t('onboard.tour.ask'), text: t('onboard.tour.ask-sub') };
  // A no counts as done straight away. After a yes, the tour is marked done in finish.
  void ask({ id: 'navTourAsk', ...words, confirm: t('onboard.tour.yes'), cancel: t('onboard.tour.no') }).then(
    (isWanted) => (isWanted ? startNavTour() : markDone()),
  );
}

/** A tab that this game does not have is no stop. */
function startNavTour(lifetime = new Lifetime('navTour')): void {
  // Without a nursery tab the stops are home, creatures, sanctuary, shop and profile. The profile
  // is not filtered: if its element is missing, that step still shows, just without a frame around
  // anything.
  showStep([...TABS.filter(targetOf), 'profile'], lifetime);
}

/**
 * Shows one step with a layer and a child lifetime of its own. Moving on ends both and calls
 * showStep again with the remaining steps, so the steps share nothing but `tour`.
 */
function showStep([step, ...rest]: Step[], tour: Lifetime): void {
  // Has to come before targetOf, because a tab tapped earlier may have led away from home, where
  // the last step begins.
  if (step === 'profile') go('home');
  const lifetime = tour.child();
  const target = targetOf(step);
  // Without a target there would be nothing to tap and the button would stay disabled, so such a
  // step asks for no tap.
  const needsTap = step !== 'profile' && target !== null;
  const layer = document.body.appendChild(
    elementOf(html`<div id="navTourLayer" data-holds-screen data-may-overlap></div>`),
  );
  let wasTapped = false;

  // Called bare it goes on to the remaining steps. Escape passes an empty list instead, which
  // leads from any step straight to finish.
  function next(steps = rest): void {
    lifetime.end();
    if (steps.length) showStep(steps, tour);
    else finish(tour);
  }

  // Runs at the start, after the tap and at each resize, and measures the target anew since a
  // resize can move it. A missing target measures as zeros.
  function draw(): void {
    const { left = 0, top = 0, width = 0, height = 0 } = target?.getBoundingClientRect() ?? {};
    // A target in the upper half gets its bubble below and an arrow up: a top of 100 in a window
    // 800 high is less than 400.
    const isBelow = top < innerHeight / 2;
    const hint = wasTapped ? t('onboard.tour.tapped') : `${isBelow ? '↑' : '↓'} ${t('onboard.tour.tap')}`;
    layer.style.cssText = `--x:${left}px;--y:${top}px;--w:${width}px;--h:${height}px`;
    renderInto(
      layer,
      html`<i class="nt-pane ${needsTap ? 'has-hole' : ''}"></i><i class="nt-frame"></i>
      <div class="panel nt-bubble ${isBelow ? 'is-below' : ''}" role="dialog" aria-labelledby="navTourTitle">
        <h2 id="navTourTitle" class="title">${t(`onboard.tour.${step}`)}</h2><p>${bodyOf(step)}</p>
        ${needsTap && html`<p class="kicker">${hint}</p>`}
        <button type="button" class="btn primary" ?disabled=${needsTap && !wasTapped} @click=${() => next()}>
          ${t(rest.length ? 'onboard.tour.next' : 'onboard.tour.done')}
        </button>
      </div>`,
    );
  }

  // Enables the button and, 260 ms later, moves on without it.
  function onTap(): void {
    wasTapped = true;
    draw();
    lifetime.after(MS.afterTap, next);
  }

  draw();
  lifetime.add(() => layer.remove());
  lifetime.listen(window, 'resize', draw);
  lifetime.listen(window, 'keydown', ({ key }) => key === 'Escape' && next([]));
  // In the capture phase the tap is noticed before a handler inside the tab could stop it. `once`
  // keeps a second tap from starting a second timer.
  if (needsTap) lifetime.listen(target, 'click', onTap, { capture: true, once: true });
  // While a tap is needed the button is disabled and could not take the focus, so the target gets
  // it.
  (needsTap ? target : layer.querySelector('button'))?.focus();
}

function targetOf(step: Step): HTMLElement | null {
  return step === 'profile' ? byId('lobTrainer') : document.querySelector(`[data-tab="${step}"]`);
}

function bodyOf(step: Step): string {
  if (step === 'sanctuary' && sanctuaryIsHome()) return t('onboard.tour.sanctuary-home-body');
  return t(`onboard.tour.${step}-body`);
}

/**
 * Marks the tour done first, so leaving during the pulse loses nothing. The card pulses from 400
 * to 4400 ms, and taking the class off hangs on the tour, so it also goes if the tour ends sooner.
 */
function finish(tour: Lifetime): void {
  markDone();
  const card = byId('lobTrainer');
  tour.after(MS.beforePulse, () => card?.classList.add('want'));
  tour.after(MS.beforePulse + MS.pulse, () => tour.end());
  tour.add(() => card?.classList.remove('want'));
}

function markDone(): void {
  advance((save) => setFields(save, { navTutorialDone: true }));
}
