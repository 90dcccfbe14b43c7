// The settings tab. Every row takes effect at once, or says that it reloads; one without a platform is left out.

import type { Lifetime } from '../../../base/platform/lifetime';
import { isNativeShell } from '../../../base/platform/native-bridge';
import { S, save as saveNow } from '../../../base/save';
import { i18n, setLang } from '../../../base/texts/language';
import { haptic } from '../../../base/ui/feel';
import { refitLabels } from '../../../base/ui/feel/fit-labels';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { a11y } from '../../../base/ui/settings/accessibility';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { choose } from './choose';
import { choiceRow, linkRow, switchRow, wordsHTML } from './setting-rows';
import { audioRows } from './settings-audio';
import { deviceRows, frameRateRow } from './settings-device';

/**
 * Draws the settings tab as four cards in two columns and holds the rows that are not about sound
 * or the device. settingsHTML() gathers the rows into groups, and groupHTML() drops a group in
 * which no row is left. A row reads its present value from S, a11y or i18n when it is drawn, and
 * its handler writes back through choose(), an a11y setter or, for the language, setLang()
 * followed by a save and a reload. Rows whose platform, flag or slot is absent come out empty.
 */
interface Group {
  heading: string;
  face: IconName;
  colour: string;
  rows: readonly Content[];
}

/** What a player comes for stands first; what is about the device, last. */
export function settingsHTML(lifetime: Lifetime): Markup {
  const audio = {
    heading: t('profile.set.audio'),
    face: 'sound',
    colour: 'var(--go)',
    rows: audioRows(),
  } as const;
  const display = {
    heading: t('profile.set.display'),
    face: 'eye',
    colour: 'var(--calm)',
    rows: [languageRow(), textSizeRow(), colourRow()],
  } as const;
  // Only the frame rate row needs the lifetime: its pending confirmation must not outlive the
  // profile.
  const controls = {
    heading: t('profile.set.controls'),
    face: 'dash',
    colour: 'var(--epic)',
    rows: [dashRow(), hapticsRow(), emotesRow(), watchRow(), frameRateRow(lifetime)],
  } as const;
  const about = {
    heading: t('profile.set.about'),
    face: 'info',
    colour: 'var(--dna)',
    rows: [...aboutRows(), ...deviceRows()],
  } as const;
  return html`<div class="pf-column">${groupHTML(audio)}${groupHTML(display)}</div>
    <div class="pf-column">${groupHTML(controls)}${groupHTML(about)}</div>`;
}

function groupHTML({ heading, face, colour, rows }: Group): Content {
  // Rows that do not apply are null, undefined or false. If that holds for the whole list, the
  // result is false and the heading goes too, so no card stands empty.
  return (
    rows.some(Boolean) &&
    html`<section class="pf-card set-group" style="--c:${colour}"><h3><span class="set-face">${icon(face, 26)}</span>${heading}</h3>${rows}</section>`
  );
}

function textSizeRow(): Markup {
  const names = {
    default: t('profile.set.textDefault'),
    large: t('profile.set.textLarge'),
    xl: t('profile.set.textXl'),
  };
  const row = {
    id: 'textSize',
    icon: 'search',
    label: t('profile.set.textSize'),
    line: names[a11y.textSize],
  } as const;
  // The size is set first and the labels are fitted afterwards, since a fit measured at the old
  // size would be wrong for the new one.
  return choiceRow(row, Object.entries(names), a11y.textSize, (size) => {
    a11y.setTextSize(size);
    refitLabels();
  });
}

function languageRow(): Content {
  // With fewer than two languages there is nothing to choose.
  if (i18n.supported.length < 2) return null;
  // Falls back to English at two points: a null tag is read as 'en', and a tag that has no entry
  // in the names gets the English name.
  const nameOf = (tag: string | null) => own(i18n.names, tag ?? 'en') ?? i18n.names.en;
  // The selection follows i18n.chosen, not i18n.lang. A player who never chose sees 'auto'
  // selected, while the line above the list still names the language in use.
  const option = (value: string, name: string) =>
    html`<option value=${value} ?selected=${value === (i18n.chosen ?? 'auto')}>${name}</option>`;
  const line = `${nameOf(i18n.lang)} · ${t('profile.set.reloads')}`;
  return html`<label class="row set-row" data-setting="language">
    ${wordsHTML({ id: 'language', icon: 'world', label: t('profile.set.language'), line })}
    <select class="well" @change=${changeLanguage}>
      ${option('auto', t('profile.set.langAuto', { name: nameOf(i18n.device()) }))}
      ${i18n.supported.map((tag) => option(tag, nameOf(tag)))}
    </select>
  </label>`;
}

function changeLanguage({ target }: Event): void {
  // A falsy answer from setLang() ends it here, so a change that was not taken causes neither a
  // save nor a reload.
  if (!(target instanceof HTMLSelectElement) || !setLang(target.value)) return;
  // Saves before the reload, because what is only in memory goes with the page.
  attempt('settings.lang.save', saveNow);
  location.reload();
}

function colourRow(): Markup {
  const line = a11y.colorblind ? t('profile.set.colorblindOn') : undefined;
  const row = { id: 'colorblind', icon: 'eye', label: t('profile.set.colorblind'), line } as const;
  // The setter is handed over without its object, so it must not rely on `this`. The same holds
  // for the dash setter and for the two open functions in aboutRows().
  return switchRow(row, a11y.colorblind, a11y.setColorblind);
}

function hapticsRow(): Content {
  if (!isNativeShell()) return null;
  // Only an explicit false counts as off, so a save that lacks the field has haptics on.
  return switchRow(
    { id: 'haptics', icon: 'burst', label: t('profile.set.haptics') },
    S.haptics !== false,
    (haptics) => {
      // The sample vibration comes after choose() has succeeded, and only when switching on;
      // switching off stays silent.
      if (choose((save) => setFields(save, { haptics })) && haptics) haptic('confirm');
    },
  );
}

function dashRow(): Markup {
  const line = a11y.dblTapDash ? t('profile.set.dashOn') : undefined;
  return switchRow(
    { id: 'dash', icon: 'dash', label: t('profile.set.dash'), line },
    a11y.dblTapDash,
    a11y.setDblTapDash,
  );
}

function emotesRow(): Content {
  if (!funFlags.on('emotes')) return null;
  // As with haptics, a missing field means on: emotes are hidden only by an explicit false.
  const isOn = S.showEmotes !== false;
  const line = t(isOn ? 'profile.set.emotesOn' : 'profile.set.emotesOff');
  return switchRow(
    { id: 'emotes', icon: 'heart', label: t('profile.set.emotes'), line },
    isOn,
    (showEmotes) => choose((save) => setFields(save, { showEmotes })),
  );
}

function watchRow(): Content {
  if (!offered('watchPrivacy')) return null;
  // Any value other than 'nobody', a missing one included, reads as 'friends'. That matches the
  // way the handler below writes it.
  const chosen = S.watchPrivacy === 'nobody' ? 'nobody' : 'friends';
  const line = t(chosen === 'nobody' ? 'profile.set.nobody' : 'profile.set.watchFriends');
  const choices = (['friends', 'nobody'] as const).map((who) => [who, t(`profile.set.${who}`)] as const);
  return choiceRow(
    { id: 'watch', icon: 'eye', label: t('profile.set.watch'), line },
    choices,
    chosen,
    (who) =>
      choose((save) => {
        // Only the exception is stored. Choosing 'friends' deletes the field, so the default has a
        // single form in the save.
        if (who === 'nobody') save.watchPrivacy = who;
        else delete save.watchPrivacy;
      }),
  );
}

function aboutRows(): Content[] {
  // A slot that nothing fills gives a falsy entry in the list instead of a row, which groupHTML()
  // passes over.
  const [push, store] = [offered('pushSettings'), offered('storePage')];
  return [
    push &&
      linkRow(
        { id: 'push', icon: 'bell', label: t('nav.bell.title'), line: t('profile.set.notifsSub') },
        push.open,
      ),
    store && linkRow({ id: 'rate', icon: 'star', label: t('profile.set.rate') }, store.open),
  ];
}
