// `MV`: how modules find each other across pages, between rooms, and wherever one may be absent.
// A module declares its face beside itself by augmenting `Modules`, then calls `register`.

// biome-ignore lint/suspicious/noEmptyInterface: every module adds its own member.
export interface Modules {}

export type Registry = Partial<Modules>;

export const MV: Registry = {};

export function register<Name extends keyof Modules>(name: Name, module: Modules[Name]): void {
  if (Object.hasOwn(MV, name)) throw new Error(`MV.${String(name)} is registered twice`);
  MV[name] = module;
}
