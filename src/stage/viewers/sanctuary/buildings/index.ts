// The sanctuary's facilities. A model is scaled by its width on the map over its own width.
export { buildFacility, type FacilityModel } from './factory';
export { buildingMaterial, inkMaterial, selectionMaterial } from './materials';
export type { BuildingDetail } from './site';
