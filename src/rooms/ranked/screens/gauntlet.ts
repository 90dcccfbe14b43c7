// Over the match: the gauntlet's scoreboard, the versus intro before its first round, and the KO between two.

import { clockTime } from '../../../game/core/durations';
import { setFields } from '../../../game/core/records';
import './gauntlet.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { displayName } from '../../../base/save';
import { html, type Markup, renderInto } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, ticking, typeIconHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { t } from '../../../game/core/texts';
import { fallenIn, type RankedRound } from '../../../game/meta/ranked/gauntlet';
import { rpRankOf } from '../../../game/meta/ranked/ladder';
import { labelDisplay } from '../../../game/meta/ranked/names';
import type { PickRecord } from '../../../game/meta/ranked/picks';
import { SPECIES } from '../../../game/rules/creatures';
import { rankedFoldOn } from '../../../game/rules/economy';
import { faceHTML, sceneHTML, typeColour } from './pieces';

export interface Contender {
  name: string;
  rp: number;
  picks: PickRecord[];
}

interface Score {
  me: Contender;
  rival: Contender;
  rounds: readonly Pick<RankedRound, 'won'>[];
}

const SHOWN_MS = { versus: 1950, knockout: 1600 };
/** A slower device shows how far the loading is. */
const LONGEST_KNOCKOUT_MS = 9000;
/** As `rk-vanish` takes there, with its delay. */
const KNOCKOUT_FADE_MS = 500;

/** Returns what draws it anew. */
export function showGauntletHUD(life: Lifetime, score: Score): () => void {
  const bar = mount(life, 'rk-hud');
  const startedAt = Date.now();
  const elapsed = () => clockTime(Math.floor((Date.now() - startedAt) / 1000)).padStart(5, '0');
  return () => {
    const { mine, theirs } = fallenIn(score.rounds);
    renderInto(
      bar,
      html`${sideHTML(score.me, mine)}${sideHTML(score.rival, theirs)}<b class="rk-clock">${ticking(elapsed)}</b>`,
    );
  };
}

export function showRankedVsIntro(life: Lifetime, mine: PickRecord, theirs: PickRecord): Promise<void> {
  const corner = (creature: PickRecord) => html`<div class="rk-corner" style="--tc:${typeColour(creature)}">
    ${creatureArtHTML(creature, { alt: '', className: 'rk-face', isEager: true })}
    <b class="plate"><span class="row-x title">${typeIconHTML(SPECIES[creature.sp].type)}${displayName(creature)}</span></b>
  </div>`;
  return flash(
    life,
    'rk-vsintro',
    SHOWN_MS.versus,
    html`${sceneHTML()}${corner(mine)}<b class="rk-shout">${t('ranked.vs.vs')}</b>${corner(theirs)}`,
  );
}

/** Resolves when the next round may begin. The card stays until that shows, in place of another loading picture. */
export function showKOTransition(life: Lifetime): Promise<void> {
  const shown = life.child();
  const card = mount(shown, 'rk-ko');
  const content = html`${sceneHTML()}<i></i><i></i><b class="rk-shout">${t('ranked.ko.title')}</b><span class="pill" role="status">${t('ranked.ko.next')}</span>`;
  renderInto(card, content);
  const vanish = () => {
    card.classList.add('is-leaving');
    shown.after(KNOCKOUT_FADE_MS, () => shown.end());
  };
  shown.listen(window, 'mv3d-cover', ({ detail }) => detail.on && vanish());
  shown.after(LONGEST_KNOCKOUT_MS, vanish);
  return life.wait(SHOWN_MS.knockout);
}

function sideHTML({ name, rp, picks }: Contender, fallen: number): Markup {
  const tile = (pick: PickRecord, place: number) =>
    html`<span class=${classes('rk-tile', place < fallen && 'is-out')}>${faceHTML(pick)}${place < fallen && icon('close', 20)}</span>`;
  return html`<div class="rk-side"><p><b>${name}</b>${!rankedFoldOn() && html`<small>${labelDisplay(rpRankOf(rp).label)}</small>`}</p>${picks.map(tile)}</div>`;
}

async function flash(within: Lifetime, id: string, ms: number, content: Markup): Promise<void> {
  const life = within.child();
  renderInto(mount(life, id), content);
  await life.wait(ms);
  life.end();
}

function mount(life: Lifetime, id: string): HTMLElement {
  const element = document.body.appendChild(setFields(document.createElement('div'), { id }));
  life.add(() => {
    renderInto(element, null);
    element.remove();
  });
  return element;
}
