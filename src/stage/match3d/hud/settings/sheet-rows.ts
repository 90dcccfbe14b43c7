// The rows of the in-match settings sheet, in their order.
import type { ViewerSettings } from '../../../kit3d/page/settings';
import type { MatchTextKey } from '../texts';

interface Labelled {
  label: MatchTextKey;
  note?: MatchTextKey;
  /** Left out inside the app's frame, where it would have no effect. */
  unframedOnly?: true;
}

/**
 * Having no `options` is what makes the sheet build a slider, which reads and writes these fields
 * as shares from 0 to 1.
 */
export interface SliderRow extends Labelled {
  field: 'volume' | 'music';
}

/** An option without a text key is a speed factor and shows as its number. */
export interface ChoiceRow<Field extends keyof ViewerSettings = keyof ViewerSettings> extends Labelled {
  field: Field;
  /**
   * The value has the type of the row's own field, and the sheet shows the options in this order.
   */
  options: readonly (readonly [value: ViewerSettings[Field], label?: MatchTextKey])[];
}

/**
 * A union with one row type for each setting, so that a row's values must fit its field: 'low' is
 * accepted for `quality` but not for `haptics`. Plain `ChoiceRow` would take any setting's value
 * with any field.
 */
type AnyChoiceRow = { [Field in keyof ViewerSettings]: ChoiceRow<Field> }[keyof ViewerSettings];

/**
 * `as const` keeps this a pair of literals. Without it the type would widen to an array of strings
 * and booleans, which no option accepts.
 */
const ON = [true, 'opt.on'] as const;
const OFF = [false, 'opt.off'] as const;
/**
 * Factor 1 has a words label, unlike the other factors in its rows: [1.3] has none and shows as
 * its number with an x.
 */
const LIVE_SPEED = [1, 'opt.shotLive'] as const;
const TUNING = { note: 'set.shotSpeedNote', unframedOnly: true } as const;

/**
 * The `field` of a row is also the key under which the sheet stores the choice, so it must name an
 * existing setting.
 */
export const SHEET_ROWS: readonly (SliderRow | AnyChoiceRow)[] = [
  { label: 'set.sfx', field: 'volume' },
  { label: 'set.music', field: 'music' },
  { label: 'set.haptics', field: 'haptics', options: [ON, OFF] },
  {
    label: 'set.controls',
    field: 'leftHanded',
    options: [
      [false, 'opt.right'],
      [true, 'opt.left'],
    ],
  },
  { label: 'set.dblTap', field: 'dblTapDash', options: [OFF, ON] },
  { label: 'set.reduceMotion', field: 'reduceMotion', options: [OFF, ON] },
  { label: 'set.colorblind', note: 'set.colorblindNote', field: 'colorblind', options: [OFF, ON] },
  {
    label: 'set.textSize',
    field: 'textSize',
    options: [
      ['default', 'opt.default'],
      ['large', 'opt.large'],
      ['xl', 'opt.xl'],
    ],
  },
  {
    label: 'set.camera',
    field: 'camYaw',
    options: [
      [0, 'opt.straight'],
      [-30, 'opt.camLeft'],
      [30, 'opt.camRight'],
    ],
  },
  { label: 'set.shotSpeed', ...TUNING, field: 'projSpeed', options: [LIVE_SPEED, [1.3], [1.6]] },
  { label: 'set.dashLen', ...TUNING, field: 'dashLen', options: [LIVE_SPEED, [1.4], [1.8]] },
  {
    label: 'set.outline',
    field: 'outline',
    options: [
      ['classic', 'opt.outClassic'],
      ['glow', 'opt.outGlow'],
      ['dark', 'opt.outDark'],
      ['adaptive', 'opt.outAuto'],
      ['off', 'opt.off'],
    ],
  },
  { label: 'set.paintedGround', note: 'set.nextLaunch', field: 'paintedGround', options: [ON, OFF] },
  {
    label: 'set.graphics',
    note: 'set.nextLaunch',
    field: 'quality',
    options: [
      ['auto', 'opt.auto'],
      ['low', 'opt.low'],
      ['medium', 'opt.med'],
      ['high', 'opt.high'],
    ],
  },
];
