// The screens before and after a tutorial that is played without the guide.
import { assetUrl } from '../../../base/platform/assets';
import { coarsePointer } from '../../../base/platform/device';
import { leadCreature, S } from '../../../base/save';
import { reducedMotion } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { t } from '../../../game/core/texts';
import { NO_NAME } from '../../../game/meta/onboarding/stages';
import { closeByItself, mainButtonHTML, openStage } from '../moments/celebration';
import { pipsHTML } from '../moments/scenery';
import { isLean } from '../needs';
import { keyCapsHTML } from './live-coach';

/**
 * Fills two stages from small tile builders and hands control back when they close: the main
 * button merely closes its stage, and what comes next hangs on the close callback. Wording and
 * tiles follow the device, touch or keys, while lean players get a shorter closing stage that
 * shuts by itself. Both stages show the player's lead creature.
 */
const NEXT_UP = [
  ['battle', 'swords'],
  ['explore', 'map'],
  ['train', 'barbell'],
  ['daily', 'gift'],
] as const;
const LEAN_DONE_MS = { usual: 2000, calm: 2800 };

/**
 * Starting is tied to the closing of the stage, so the button needs no call of its own to onStart.
 */
export function showHowTo(onStart: () => void): void {
  const title = t(coarsePointer() ? 'onboard.howto.title' : 'onboard.howto.title-keys');
  openStage({
    id: 'obdHowTo',
    sp: starter(),
    onClose: onStart,
    panel: ({
      close,
    }) => html`${pipsHTML(3)}<p class="kicker">${t('onboard.howto.eyebrow')}</p><h1 class="title">${title}</h1>
      <div class="obd-tiles">
        ${controlsHTML()}
        ${tileHTML(pictureHTML('ui/tutorial/dangerzone'), '', t('onboard.howto.ring'))}
        ${tileHTML(pictureHTML('ui/tutorial/hidebush'), '', t('onboard.howto.bushes'))}
      </div>
      ${mainButtonHTML(t('onboard.howto.start'), close)}`,
  });
}

export function showTutorialDone(onClose: () => void): void {
  const layer = openStage({
    id: 'obdDone',
    sp: starter(),
    onClose,
    panel: ({ close }) => html`<h1 class="title">${icon('trophy', 34)} ${t('onboard.done.title')}</h1>
      ${!isLean() && nextUpHTML()}${mainButtonHTML(t('onboard.done.start'), close)}`,
  });
  // Without the tiles there is little to read, so the lean screen leaves after 2000 ms, or 2800 ms
  // with reduced motion.
  if (isLean()) closeByItself(layer, reducedMotion() ? LEAN_DONE_MS.calm : LEAN_DONE_MS.usual);
}

function starter() {
  // Falls back when there is no lead creature yet, so the stage still has one to show.
  return leadCreature()?.sp ?? 'blazelion';
}

function controlsHTML(): Content {
  if (coarsePointer()) {
    return [
      tileHTML(pictureHTML('hud/medal_stick_knob'), t('onboard.howto.left'), t('onboard.howto.move')),
      tileHTML(icon('target', 40), t('onboard.howto.right'), t('onboard.howto.aim')),
    ];
  }
  // With keys the movement tile carries drawn key caps as its text, which is why a tile's text may
  // be markup while its heading is a plain string.
  return [
    tileHTML(icon('dash', 40), t('onbl.coach.move-keys'), keyCapsHTML(t('duel.tut.move.keys'))),
    tileHTML(icon('target', 40), '', t('duel.tut.shoot.mouse')),
  ];
}

function nextUpHTML(): Markup {
  // Each id picks two texts: 'battle' reads onboard.done.battle and onboard.done.battle-sub, so a
  // new row in the list needs both.
  const tiles = NEXT_UP.map(([what, picture]) =>
    tileHTML(icon(picture, 34), t(`onboard.done.${what}`), t(`onboard.done.${what}-sub`)),
  );
  // An empty name also falls back to NO_NAME, which ?? would let through.
  return html`<p>${t('onboard.done.ready', { name: S.name || NO_NAME })}</p>
    <h2 class="kicker">${t('onboard.done.next')}</h2><div class="obd-tiles">${tiles}</div>`;
}

function tileHTML(picture: Content, heading: string, text: Content): Markup {
  // An empty heading leaves out the whole bold element, not just its words.
  return html`<div class="well obd-tile">${picture}<span>${heading && html`<b class="wraps" data-fit>${heading}</b>`}${text}</span></div>`;
}

function pictureHTML(name: string): Markup {
  // The name carries its folder but no ending: 'hud/medal_stick_knob' becomes
  // assets/hud/medal_stick_knob.webp. The empty alt marks the picture as decoration, since the
  // tile's words say the same.
  return html`<img class="ico" style="--i:40" src=${assetUrl(`assets/${name}.webp`)} alt="">`;
}
