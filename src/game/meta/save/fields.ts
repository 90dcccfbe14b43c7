// A record described by its fields. Its type, its fresh value and its check all come from that one description,
// so no field can exist without a check, and no check can give another type than its field has.
import { isRecord } from '../../core/records';
import type { Check } from './checks';

interface FilledField<Value> {
  whenUnusable: 'fill';
  check: Check<Value>;
  fresh: Value;
}
interface OptionalField<Value> {
  whenUnusable: 'omit';
  check: Check<Value>;
}
interface EssentialField<Value> {
  whenUnusable: 'dropRecord';
  check: Check<Value>;
}

type Fields = Record<string, FilledField<unknown> | OptionalField<unknown> | EssentialField<unknown>>;
/** Fields of which a fresh record can be made. */
type FreshFields = Record<string, FilledField<unknown> | OptionalField<unknown>>;

type ValueOf<Field> = Field extends { check: Check<infer Value> } ? Value : never;
type Flat<Joined> = { [Name in keyof Joined]: Joined[Name] };

/** The type of the record that `Described` describes. */
export type Shape<Described> = Flat<
  {
    -readonly [Name in keyof Described as Described[Name] extends OptionalField<unknown>
      ? never
      : Name]: ValueOf<Described[Name]>;
  } & {
    -readonly [Name in keyof Described as Described[Name] extends OptionalField<unknown>
      ? Name
      : never]?: ValueOf<Described[Name]>;
  }
>;

/** Always there: `fresh` stands in a new game, and wherever the stored value is missing or unusable. */
export function field<Value>(check: Check<Value>, fresh: NoInfer<Value>): FilledField<Value> {
  return { whenUnusable: 'fill', check, fresh };
}

/** Absent in a new game, and left out when the stored value is unusable. */
export function optional<Value>(check: Check<Value>): OptionalField<Value> {
  return { whenUnusable: 'omit', check };
}

/** For a field without which a nested record means nothing, such as its id: the record goes with it. */
export function essential<Value>(check: Check<Value>): EssentialField<Value> {
  return { whenUnusable: 'dropRecord', check };
}

/** A nested record that is always there, with the fresh values of its fields. */
export function group<Described extends FreshFields>(fields: Described): FilledField<Shape<Described>> {
  return field(recordOf(fields), filled(fields, {}));
}

/** The check of a nested record. */
export function recordOf<Described extends Fields>(fields: Described): Check<Shape<Described>> {
  const essentials = Object.entries(fields).filter(([, { whenUnusable }]) => whenUnusable === 'dropRecord');
  return (value) => {
    if (!isRecord(value) || essentials.some(([name, { check }]) => check(value[name]) === undefined)) return;
    return checked(fields, value);
  };
}

/** A sound copy of `stored`; of `{}`, a fresh record. */
export function filled<Described extends FreshFields>(
  fields: Described,
  stored: Record<string, unknown>,
): Shape<Described> {
  return checked(fields, stored);
}

/** What `fields` does not name may be another version's, and passes untouched. */
function checked<Described extends Fields>(
  fields: Described,
  stored: Record<string, unknown>,
): Shape<Described> {
  const record = { ...stored };
  for (const [name, described] of Object.entries(fields)) {
    const sound = stored[name] === undefined ? undefined : described.check(stored[name]);
    if (sound !== undefined) record[name] = sound;
    else if (described.whenUnusable === 'fill') record[name] = JSON.parse(JSON.stringify(described.fresh));
    else delete record[name];
  }
  // The loop has just made this true, field by field.
  return record as Shape<Described>;
}
