// Where the own fighter stands (x, y) and the radius around it in which drifting motes fade out. The effects write it.
import { Vector3 } from 'three';

export const heroMoteUniform = { value: new Vector3() };
