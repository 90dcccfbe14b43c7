// The sheet in which the player chooses their notices and quiet hours.
import { type NoticePermission, platform } from '../../../base/platform/native-bridge';
import { type Content, html, live, type Markup } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { openSheet, Z } from '../../../base/ui/overlays';
import { t, tk } from '../../../game/core/texts';
import { changePreferences, HOURS, preferences } from './preferences';
import { permission, pushesReachDevice, turnOnPush } from './push';
import { canRemind, remindersOn, setReminders } from './reminders';

/**
 * Builds the sheet of notice switches, quiet hours and the state of the push permission. The
 * content is a function that reads the stored choices each time it runs, so a control has just to
 * write its change and call render. The permission alone is held in the sheet, as it comes from
 * the shell with a delay.
 */
const KINDS = ['requests', 'invites', 'pings'] as const;

export function openPushSettings(): void {
  let status: NoticePermission | undefined;
  const readStatus = async () => {
    status = await permission();
    render();
  };
  // Until the status has arrived, and once permission is given, nothing is shown here.
  const statusHTML = (): Content => {
    if (status === 'denied') return html`<p class="sub" role="status">${t('push.status.denied')}</p>`;
    // The status is read again after the system's prompt, so the button gives way to the note if
    // the player refused.
    const turnOn = () => turnOnPush().then(readStatus);
    return (
      status === 'notDetermined' &&
      html`<button type="button" class="btn primary" @click=${turnOn}>${t('push.status.turn-on')}</button>`
    );
  };
  openSheet({
    id: 'pushSettings',
    level: Z.sheet,
    title: t('push.title'),
    sub: !pushesReachDevice() && t(platform.android ? 'push.note.android' : 'push.note.app'),
    content: () => html`<div class="list">${statusHTML()}${rowsHTML()}</div>`,
  });
  // Where pushes cannot arrive the status is never read, so no button shows and the line under the
  // title explains.
  if (pushesReachDevice()) void readStatus();
}

function rowsHTML(): Content {
  const chosen = preferences();
  const hours = { from: hourLabel(chosen.quietStart), to: hourLabel(chosen.quietEnd) };
  const quietLine = chosen.quiet ? t('push.row.quiet-sub', hours) : t('push.row.off');
  // The reminder row needs a shell that can schedule, and the two hour fields appear only while
  // quiet hours are on.
  return [
    KINDS.map((kind) =>
      switchHTML(t(`push.row.${kind}`), t(`push.row.${kind}-sub`), chosen[kind], (on) =>
        changePreferences({ [kind]: on }),
      ),
    ),
    canRemind() &&
      switchHTML(t('push.row.reminders'), t('push.row.reminders-sub'), remindersOn(), setReminders),
    switchHTML(t('push.row.quiet'), quietLine, chosen.quiet, (quiet) => changePreferences({ quiet })),
    chosen.quiet &&
      html`<div class="row">
        ${t('push.hours.from')} ${hoursHTML('quietStart', t('push.quiet-from'))} ${t('push.hours.to')} ${hoursHTML('quietEnd', t('push.quiet-until'))}
      </div>`,
  ];
}

function switchHTML(label: string, line: string, isOn: boolean, set: (isOn: boolean) => void): Markup {
  // Flips the value that the row was drawn with; render then draws it with the new one.
  const flip = () => {
    set(!isOn);
    render();
  };
  // The tap has already changed the box, so live compares with its real state and not with the
  // last drawn one. A choice that could not be stored thus flips back.
  return html`<label class="row">
    <span class="row-words"><b>${label}</b><small>${line}</small></span>
    <input type="checkbox" role="switch" class="toggle" .checked=${live(isOn)} @change=${flip}>
  </label>`;
}

function hoursHTML(field: 'quietStart' | 'quietEnd', label: string): Markup {
  const choose = ({ target }: Event) => {
    // A select gives text, while preferences accepts only a number from HOURS: "22" unconverted
    // would fall back to the usual hour.
    if (target instanceof HTMLSelectElement) changePreferences({ [field]: Number(target.value) });
    render();
  };
  const chosen = preferences()[field];
  const options = HOURS.map(
    (hour) => html`<option value=${hour} ?selected=${hour === chosen}>${hourLabel(hour)}</option>`,
  );
  return html`<select class="text-field" aria-label=${label} @change=${choose}>${options}</select>`;
}

/** A language whose two labels read alike counts the hours of the whole day: "21 Uhr". */
function hourLabel(hour: number): string {
  const countsTo24 = tk('push.hour.am') === tk('push.hour.pm');
  // With am and pm, 0 becomes 12, 12 stays 12 and 21 becomes 9; a language that counts to 24 keeps
  // 0, 12 and 21.
  return t(hour < 12 ? 'push.hour.am' : 'push.hour.pm', { n: countsTo24 ? hour : hour % 12 || 12 });
}
