// Engines disagree in the last bit of Math.sin and its kin, and one bit changes a match. These are
// made of + - * / and Math.sqrt alone, which every engine must round alike. Within 1e-14 of Math's.

const HALF_PI = Math.PI / 2;
// Split constants: the high half has so few bits that multiplying it by a whole number is exact.
const HALF_PI_HIGH = 1.5707963267341256;
/**
 * What the high half leaves out of pi / 2. Change one half and the other must follow.
 */
const HALF_PI_LOW = 6.077100506506192e-11;
const LN2_HIGH = 0.6931471803691238;
const LN2_LOW = 1.9082149292705877e-10;

/**
 * Tied to the table below, which needs one entry more than there are slices.
 */
const ATAN_SLICES = 8;
/** atan(k / 8) for k from 0 to 8. */
const ATAN_AT_SLICE = [
  0,
  0.12435499454676144,
  0.24497866312686414,
  0.35877067027057225,
  0.4636476090008061,
  0.5585993153435624,
  0.6435011087932844,
  0.7188299996216245,
  Math.PI / 4,
];
const EXP_RANGE = { lowest: -745.2, highest: 709.79 };
const LARGEST_MULTIPLIED_POWER = 64;

export function sin(angle: number): number {
  // Zero goes straight back because the subtraction in `turnedSine` would turn -0 into 0.
  return angle === 0 ? angle : turnedSine(angle, 0);
}

export function cos(angle: number): number {
  return turnedSine(angle, 1);
}

export function tan(angle: number): number {
  return sin(angle) / cos(angle);
}

export function atan(slope: number): number {
  if (slope === 0 || Number.isNaN(slope)) return slope;
  const size = Math.abs(slope);
  // Above 1 the reciprocal is used, as atan(s) = pi / 2 - atan(1 / s), so the table need only
  // reach 1. An infinite slope becomes 0 and gives pi / 2.
  const angle = size > 1 ? HALF_PI - atanUpToOne(1 / size) : atanUpToOne(size);
  return slope < 0 ? -angle : angle;
}

export function atan2(y: number, x: number): number {
  if (Number.isNaN(x) || Number.isNaN(y)) return Number.NaN;
  // Works on sizes alone, then mirrors by the signs: for (1, -1) the quadrant angle pi / 4 becomes
  // pi - pi / 4.
  const firstQuadrant = firstQuadrantAngle(Math.abs(y), Math.abs(x));
  const angle = isNegative(x) ? Math.PI - firstQuadrant : firstQuadrant;
  return isNegative(y) ? -angle : angle;
}

export function asin(sine: number): number {
  // The product keeps digits near 1 and -1 that 1 - sine * sine would lose. Outside that range the
  // root is NaN, and so is the result.
  return atan2(sine, Math.sqrt((1 - sine) * (1 + sine)));
}

export function acos(cosine: number): number {
  return atan2(Math.sqrt((1 - cosine) * (1 + cosine)), cosine);
}

/** Without Math.hypot's guard against overflow: arena distances are far from it. */
export function hypot(x: number, y: number): number {
  return Math.sqrt(x * x + y * y);
}

export function exp(power: number): number {
  if (power < EXP_RANGE.lowest) return 0;
  // Negated so that NaN lands here too and stays NaN, while larger powers give Infinity.
  if (!(power <= EXP_RANGE.highest)) return power * Number.POSITIVE_INFINITY;
  // Takes out whole doublings, leaving a rest of at most about 0.35 for the series. exp(1) has one
  // doubling and a rest of 0.307, whose series gives 1.359; doubled, 2.718.
  const doublings = Math.round(power / Math.LN2);
  const rest = power - doublings * LN2_HIGH - doublings * LN2_LOW;
  let series = 1;
  for (let term = 14; term >= 1; term--) series = 1 + (series * rest) / term;
  return series * wholePower(2, doublings);
}

export function log(value: number): number {
  if (!(value > 0)) return value === 0 ? Number.NEGATIVE_INFINITY : Number.NaN;
  // Halving never makes Infinity smaller, so the loop below would not end.
  if (value === Number.POSITIVE_INFINITY) return value;
  let doublings = 0;
  let rest = value;
  for (; rest > Math.SQRT2; doublings++) rest /= 2;
  for (; rest < Math.SQRT1_2; doublings--) rest *= 2;
  // With rest between 0.707 and 1.414 the ratio stays within 0.172, so the odd powers up to 23
  // suffice. For 8, three halvings leave 1, the ratio is 0 and the result 3 * ln 2.
  const ratio = (rest - 1) / (rest + 1);
  let series = 0;
  for (let odd = 23; odd >= 1; odd -= 2) series = 1 / odd + ratio * ratio * series;
  // The small parts are added together first, so the large one doesn't swallow their last digits.
  return doublings * LN2_HIGH + (2 * ratio * series + doublings * LN2_LOW);
}

export function pow(base: number, power: number): number {
  // A negative base has no logarithm, so its whole powers are multiplied out whatever their size;
  // its fractional ones end as NaN.
  if (Number.isInteger(power) && (Math.abs(power) <= LARGEST_MULTIPLIED_POWER || base < 0)) {
    return wholePower(base, power);
  }
  return power === 0.5 ? Math.sqrt(base) : exp(power * log(base));
}

/** The sine of `angle` plus some quarter turns. */
function turnedSine(angle: number, quarterTurns: number): number {
  // The rest lies within an eighth of a turn of zero. For 3, two quarters leave -0.1416; quadrant
  // 2 negates its sine, giving 0.1411.
  const quarters = Math.round(angle / HALF_PI);
  const rest = angle - quarters * HALF_PI_HIGH - quarters * HALF_PI_LOW;
  // `& 3` also brings negative counts into 0 to 3: -1 becomes 3.
  const quadrant = (quarters + quarterTurns) & 3;
  const size = quadrant & 1 ? smallCosine(rest) : smallSine(rest);
  return quadrant & 2 ? -size : size;
}

function smallSine(angle: number): number {
  const square = angle * angle;
  const far =
    1 / 362880 + square * (-1 / 39916800 + square * (1 / 6227020800 - square * (1 / 1307674368000)));
  // The angle is added last, to a small correction, which keeps its digits. The series is only
  // meant for angles up to about pi / 4.
  return angle + angle * square * (-1 / 6 + square * (1 / 120 + square * (-1 / 5040 + square * far)));
}

function smallCosine(angle: number): number {
  const square = angle * angle;
  const farthest = 1 / 479001600 + square * (-1 / 87178291200 + square * (1 / 20922789888000));
  const far = 1 / 40320 + square * (-1 / 3628800 + square * farthest);
  return 1 + square * (-1 / 2 + square * (1 / 24 + square * (-1 / 720 + square * far)));
}

function atanUpToOne(slope: number): number {
  // Starts from the nearest table entry, so the rest is at most 1/16. For 0.6 that is slice 5
  // (0.625), a rest of -0.0182, and 0.5586 - 0.0182 = 0.5404.
  const slice = Math.round(slope * ATAN_SLICES);
  const known = slice / ATAN_SLICES;
  const rest = (slope - known) / (1 + slope * known);
  const square = rest * rest;
  const far = 1 / 9 + square * (-1 / 11 + square * (1 / 13));
  const series = -1 / 3 + square * (1 / 5 + square * (-1 / 7 + square * far));
  return ATAN_AT_SLICE[slice] + (rest + rest * square * series);
}

function firstQuadrantAngle(rise: number, run: number): number {
  // Both tests come before the division: 0 / 0 and Infinity / Infinity would be NaN.
  if (rise === 0) return 0;
  if (rise === run) return Math.PI / 4;
  return rise > run ? HALF_PI - atanUpToOne(run / rise) : atanUpToOne(rise / run);
}

function isNegative(value: number): boolean {
  // -0 < 0 is false, so -0 needs its own test.
  return value < 0 || Object.is(value, -0);
}

function wholePower(base: number, power: number): number {
  let result = 1;
  let square = base;
  // Squares once per binary digit of the power: 2 to the 10th is 4 * 256, from the digits for 2
  // and 8. The power must be whole; 0 gives 1 for every base.
  for (let left = Math.abs(power); left > 0; left = Math.floor(left / 2)) {
    if (left % 2 === 1) result *= square;
    square *= square;
  }
  return power < 0 ? 1 / result : result;
}
