// The fields of every kind of document. The server refuses whatever does not fit; pages take only the types.
import type * as v from 'valibot';
import type { Kind } from '../paths';
import { FRIEND_DOCUMENTS } from './friends';
import { OPERATOR_DOCUMENTS } from './operator';
import { RANKED_DOCUMENTS } from './ranked';
import { ROOM_DOCUMENTS } from './rooms';
import { TRAINER_DOCUMENTS } from './trainers';

const TABLE = {
  ...TRAINER_DOCUMENTS,
  ...FRIEND_DOCUMENTS,
  ...ROOM_DOCUMENTS,
  ...RANKED_DOCUMENTS,
  ...OPERATOR_DOCUMENTS,
};

export type Documents = { [Of in Kind]: v.InferOutput<(typeof TABLE)[Of]> };
export type Fields<Of extends Kind> = Documents[Of];

/** A row of a query. Its id stands apart, because some documents have a field of that name. */
export interface Found<Of extends Kind> {
  id: string;
  fields: Fields<Of>;
}

export const DOCUMENTS: { [Of in Kind]: v.GenericSchema<unknown, Documents[Of]> } = TABLE;
