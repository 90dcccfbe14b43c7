// The party after the story: one prize after the other, under fireworks. All of it is in the save already.
import { assetUrl } from '../../../base/platform/assets';
import { S } from '../../../base/save';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { confetti } from '../../../base/ui/feel/confetti';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { myCardData, playerCardHTML } from '../../../base/ui/player-card';
import { rich } from '../../../base/ui/rich-text';
import { t, tn } from '../../../game/core/texts';
import { bankLeft } from '../../../game/meta/haunted/record';
import { type HauntedFinish, PUMPKINS } from '../../../game/meta/haunted/runs';
import { CONFETTI_COLOURS, thingHTML } from '../pictures';
import { amountsHTML } from './amounts';
import { playFireworks } from './fireworks';
import { type Crowd, friendsHTML } from './friends';
import { heapHTML } from './heap';
import { openNextPumpkin } from './pumpkins';

const CONFETTI = { colors: [...CONFETTI_COLOURS, '#6ad6ff'], count: 90, ms: 2200 };
/**
 * Counted from the opening of the layer, whichever stage is shown by then; each press of the
 * button adds a cheer of its own.
 */
const CONFETTI_AT_MS = [0, 900, 1900, 3000];

interface Stage {
  content: Markup;
  /** How the friends stand around it. */
  crowd: Crowd;
}

/**
 * Works out all stages up front and then only moves index along them; the layer's content reads
 * index at every redraw. Nothing is paid here, so leaving early loses nothing.
 */
export function showEscapeCelebration(finish: HauntedFinish): void {
  const stages = stagesOf(finish);
  let index = 0;
  // Names layer before it is declared, which works because nobody calls it until openLayer has
  // returned. With reduced motion it stops at the first operand and throws no confetti. Otherwise
  // the confetti is handed to the layer's lifetime.
  const cheer = () => reducedMotion() || layer.lifetime.add(confetti(CONFETTI));
  // Raises index before the redraw, since the content looks it up afresh. It has no bound of its
  // own: the button and the back action offer it only while isLast() is false.
  const next = () => {
    index++;
    sfxPlay('ability_unlock', { vol: 0.7 });
    haptic('medium');
    cheer();
    layer.redraw();
  };
  const isLast = () => index === stages.length - 1;
  const layer = openLayer({
    id: 'hauntedEscape',
    className: 'hh-night hh-escape',
    // Going back before the last stage shows the next prize instead of closing, so no prize is
    // skipped.
    onBack: ({ close }) => (isLast() ? close() : next()),
    content: (shown) => html`<canvas></canvas>
      ${friendsHTML(stages[index].crowd)}
      ${keyed(index, html`<div class="hh-prize">${stages[index].content}</div>`)}
      <div class="mv-actions">${isLast() ? waysOutHTML(shown) : mainButtonHTML(t('haunted.intro.continue'), next)}</div>`,
  });
  // The canvas is part of the layer's content, so it can be looked up only once the layer is open.
  // The fireworks run on the layer's lifetime, not on that of a stage.
  const sky = layer.el.querySelector('canvas');
  if (sky) playFireworks(sky, layer.lifetime);
  sfxPlay('win_sting');
  haptic('success');
  for (const ms of CONFETTI_AT_MS) layer.lifetime.after(ms, cheer);
}

/**
 * A finish with a reward gives four stages: the escape, the badge, the frame and the loot. Without
 * one there is the escape alone, followed by the heap if pumpkins are still in the bank.
 */
function stagesOf({ reward }: HauntedFinish): Stage[] {
  const title = html`<div class="hh-head"><span class="burst">${thingHTML('lantern')}</span><h2 class="title">${rich('haunted.done.escaped')}</h2></div>
    <p>${t('haunted.done.sub')}</p>`;
  const escaped: Stage = { crowd: 'free', content: title };
  if (!reward) {
    const left = bankLeft(S);
    return left
      ? [escaped, prizeStage('behindTheLoot', t('haunted.done.waiting'), heapHTML(left))]
      : [escaped];
  }
  const badge = html`<img class="hh-badge" src=${assetUrl('assets/icons/ranks/haunted.webp')} alt=${t('haunted.done.badgeAlt')}>`;
  return [
    escaped,
    prizeStage(
      'cheering',
      t('haunted.done.badge'),
      html`<span class="burst">${badge}</span>`,
      rich('haunted.done.badgeSub'),
    ),
    prizeStage(
      'aroundTheFrame',
      t('haunted.done.frame'),
      html`<div class="burst">${playerCardHTML(myCardData())}</div>`,
      rich('haunted.done.frameSub'),
    ),
    prizeStage(
      'behindTheLoot',
      t('haunted.done.loot'),
      [amountsHTML(reward, 26), heapHTML(PUMPKINS)],
      rich('haunted.done.lootSub', { n: PUMPKINS }),
    ),
  ];
}

/**
 * Without a sub the paragraph is left out altogether, as for the pumpkins that are still waiting.
 */
function prizeStage(crowd: Crowd, title: string, prize: Content, sub?: Content): Stage {
  return { crowd, content: html`<h2 class="title">${title}</h2>${prize}${sub && html`<p>${sub}</p>`}` };
}

/**
 * Looks at the bank when it is drawn. With nothing left there is one button, which closes;
 * otherwise the player may leave the pumpkins for later or start on them.
 */
function waysOutHTML({ close }: Layer): Markup {
  if (!bankLeft(S)) return mainButtonHTML(t('haunted.done.home'), close);
  // Closes the celebration first, so that the pumpkin does not open on top of it.
  const crack = () => {
    close();
    openNextPumpkin();
  };
  return html`<button type="button" class="btn plain" @click=${close}>${t('haunted.later')}</button>
    ${mainButtonHTML(tn('haunted.crack', bankLeft(S)), crack)}`;
}

function mainButtonHTML(label: string, press: () => void): Markup {
  return html`<button type="button" class="btn primary" autofocus @click=${press}>${label}</button>`;
}
