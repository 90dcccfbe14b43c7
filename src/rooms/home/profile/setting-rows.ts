// The three shapes of a row in the settings. Each shows its value in a line under its label.
import './settings.css';
import { type Content, html, live, type Markup } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { render } from '../../../base/ui/navigation';
import { t } from '../../../game/core/texts';

interface Row {
  /** Names the row for tests. */
  id: string;
  icon: IconName;
  label: string;
  /**
   * Optional: switchRow fills a missing line with on or off, while the other two shapes leave it
   * empty.
   */
  line?: Content;
}

/**
 * The row keeps no state. A change sets the opposite of the value it was drawn with, so it depends
 * on being redrawn after each one.
 */
export function switchRow(row: Row, isOn: boolean, set: (isOn: boolean) => void): Markup {
  const flip = () => {
    // The new value is set before the redraw that reads it. If it was not accepted, live compares
    // with the real checkbox and puts the switch back.
    set(!isOn);
    render();
  };
  return html`<label class="row set-row" data-setting=${row.id}>
    ${wordsHTML({ ...row, line: row.line ?? t(isOn ? 'profile.set.on' : 'profile.set.off') })}
    <input type="checkbox" role="switch" class="toggle" .checked=${live(isOn)} @change=${flip}>
  </label>`;
}

/**
 * Value ties the choices, the chosen one and the setter to the same set of strings, so a misspelt
 * choice fails to compile.
 */
export function choiceRow<Value extends string>(
  row: Row,
  choices: readonly (readonly [Value, label: string])[],
  chosen: Value,
  set: (value: Value) => void,
): Markup {
  // Also runs for the choice already pressed, so set must bear being given the current value.
  const pick = (value: Value) => {
    set(value);
    render();
  };
  const buttons = choices.map(
    ([value, label]) =>
      html`<button type="button" data-value=${value} aria-pressed=${value === chosen} @click=${() => pick(value)}>${label}</button>`,
  );
  return html`<div class="row set-row" data-setting=${row.id} role="group" aria-label=${row.label}>
    ${wordsHTML(row)}<div class="tabs">${buttons}</div>
  </div>`;
}

/**
 * The arrow calls open without the click event, so a function with optional parameters can be
 * passed.
 */
export function linkRow(row: Row, open: () => void): Markup {
  return html`<button type="button" class="row set-row" data-setting=${row.id} @click=${() => open()}>
    ${wordsHTML(row)}<span class="pf-onward">${icon('back', 16)}</span>
  </button>`;
}

export function wordsHTML({ icon: name, label, line }: Row): Markup {
  return html`${icon(name, 28)}<span class="set-words"><b>${label}</b><small>${line}</small></span>`;
}
