// The player's accessibility settings: colour-blind palette, text size and double-tap dash.
// The address switches `cb` and `textsize` win for one page load and are not stored.
import { keys } from '../../../game/core/keys';
import { register } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { urlSwitch } from '../../platform/address';
import { localStore } from '../../platform/storage';
import { raiseSmallText, TEXT_SIZES, type TextSize } from './text-size';

const CB = { ally: '#3b8cff', allyLight: '#9cc6ff', enemy: '#ff8a1e', enemyLight: '#ffc27a' } as const;

/**
 * The address comes first, then storage, then the default. With `??` a switch that says off still
 * counts: `cb=0` gives false and wins over a stored '1'.
 */
export const a11y = {
  CB,
  colorblind: switchOf(urlSwitch('cb')) ?? switchOf(localStore.get(keys.a11yColorblind)) ?? false,
  textSize: sizeOf(urlSwitch('textsize')) ?? sizeOf(localStore.get(keys.a11yText)) ?? 'default',
  dblTapDash: switchOf(localStore.get(keys.dblTapDash)) ?? false,
  setColorblind(on: boolean): void {
    a11y.colorblind = on;
    store(keys.a11yColorblind, on ? '1' : '0');
    a11y.apply();
  },
  setTextSize(size: string): void {
    // A size that is not in the list becomes 'default', and is stored as that.
    a11y.textSize = sizeOf(size) ?? 'default';
    store(keys.a11yText, a11y.textSize);
    a11y.apply();
  },
  // Nothing on the page is styled by this one, so there is no `apply`.
  setDblTapDash(on: boolean): void {
    a11y.dblTapDash = on;
    store(keys.dblTapDash, on ? '1' : '0');
  },
  // Can be repeated at will: each class is set or removed to match the fields. The default size
  // has no class of its own.
  apply(): void {
    const { classList } = document.documentElement;
    classList.toggle('mv-text-l', a11y.textSize === 'large');
    classList.toggle('mv-text-xl', a11y.textSize === 'xl');
    classList.toggle('mv-cb', a11y.colorblind);
    // Comes after the classes, because it measures the lettering as they leave it.
    raiseSmallText(a11y.textSize);
  },
};

/**
 * Anything but '1' or '0', also null, is no answer, and lets the next source decide.
 */
function switchOf(value: string | null): boolean | undefined {
  return value === '1' || value === '0' ? value === '1' : undefined;
}

function sizeOf(value: string | null): TextSize | undefined {
  return TEXT_SIZES.find((size) => size === value);
}

/**
 * The setters change the field first, so a choice holds for this page even where it cannot be
 * written.
 */
function store(key: string, value: string): void {
  attempt('settings.write', () => localStore.area().setItem(key, value));
}

declare module '../../../game/core/registry' {
  interface Modules {
    a11y: typeof a11y;
  }
}
register('a11y', a11y);
