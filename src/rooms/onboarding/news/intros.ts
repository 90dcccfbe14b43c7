// One card each for the nursery and the forge, when the player first has a use for them and has not found them.
import './news.css';
import { assetUrl } from '../../../base/platform/assets';
import { visibleInterval } from '../../../base/platform/visible-interval';
import { S } from '../../../base/save';
import { eggHTML, MYSTERY_EGG } from '../../../base/ui/art/eggs';
import { isLocked } from '../../../base/ui/frame/locks';
import { html, type Markup } from '../../../base/ui/html';
import { currentView, followLink } from '../../../base/ui/navigation';
import { type Layer, openDialog } from '../../../base/ui/overlays';
import { screenIsFree } from '../../../base/ui/unasked/free-screen';
import { takeTurn } from '../../../base/ui/unasked/prompts';
import { t } from '../../../game/core/texts';
import {
  bestCopies,
  INTROS,
  type Intro,
  introDue,
  introsFound,
  markIntros,
} from '../../../game/meta/onboarding/news';
import { SPECIES } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { advance, sanctuaryIsHome } from '../needs';

const LOOK_EVERY_MS = 1500;
const PRIORITY = 30;

export function watchForIntros(): void {
  const watch = visibleInterval(() => {
    if (INTROS.every((intro) => S.featureIntros?.[intro])) watch.stop();
    else if (S.welcomeDone && S.tutorialDone) look();
  }, LOOK_EVERY_MS);
}

export function showIntro(intro: Intro): void {
  const follow = (layer: Layer) => {
    layer.close();
    followLink(intro === 'nursery' && sanctuaryIsHome() ? 'sanctuary' : intro);
  };
  openDialog({
    id: 'featureIntro',
    className: 'mv-question news-card',
    title: html`<span class="chip">${t('intro.new')}</span> ${t(`intro.${intro}.title`)}`,
    content: (
      layer,
    ) => html`<span class="burst news-picture">${pictureHTML(intro)}</span><p>${bodyOf(intro)}</p>
      <div class="mv-actions">
        <button type="button" class="btn plain" @click=${layer.close}>${t('intro.later')}</button>
        <button type="button" class="btn primary" @click=${() => follow(layer)}>${t('intro.go')}</button>
      </div>`,
  });
}

function look(): void {
  const found = introsFound(S, currentView());
  if (found.length) advance((save) => markIntros(save, found));
  const due = screenIsFree() && introDue(S, isLocked);
  if (!due || !takeTurn(`intro:${due}`, PRIORITY)) return;
  advance((save) => markIntros(save, [due]));
  showIntro(due);
}

function pictureHTML(intro: Intro): Markup {
  const part = (path: string) => html`<img src=${assetUrl(`assets/${path}.webp`)} alt="">`;
  if (intro === 'forge') return part('prism/core');
  return html`${part('ui/nursery/nest-back')}${eggHTML(MYSTERY_EGG, 0, 70)}${part('ui/nursery/nest-front')}`;
}

function bodyOf(intro: Intro): string {
  if (intro === 'nursery') return t(sanctuaryIsHome() ? 'intro.nursery.body' : 'intro.nursery.tab-body');
  const { n, sp } = bestCopies(S);
  return t('intro.forge.body', { n, name: sp ? SPECIES[sp].name : '', need: BAL.COPIES });
}
