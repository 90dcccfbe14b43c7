// `MV`: how modules find each other across pages, between rooms, and wherever one may be absent.
// A module declares its face beside itself by augmenting one of these two, then calls `register`.
import { setFields } from './records';

/** What a page may lack, or gets only later. */
// biome-ignore lint/suspicious/noEmptyInterface: every module adds its own member.
export interface Modules {}

/** What the rooms give each other: on the app page from before its first screen, and on no other page. */
// biome-ignore lint/suspicious/noEmptyInterface: every room adds its own member.
export interface RoomFaces {}

export type Registry = RoomFaces & Partial<Modules>;

export const MV: Registry = Object.create(null);

export function register<Name extends keyof Registry>(name: Name, module: NonNullable<Registry[Name]>): void {
  if (Object.hasOwn(MV, name)) throw new Error(`MV.${String(name)} is registered twice`);
  setFields(MV, { [name]: module });
}
