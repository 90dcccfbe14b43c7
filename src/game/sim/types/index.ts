// Every record of the simulation.
export type * from './arena';
export type * from './bit';
export type * from './catalogue';
export type * from './effects';
export type * from './events';
export type * from './fighter';
export type * from './input';
export type * from './minions';
export type * from './modes';
export type * from './prediction';
export type * from './projectile';
export type * from './second';
export type * from './snapshot';
export type * from './state';
export type * from './statuses';
