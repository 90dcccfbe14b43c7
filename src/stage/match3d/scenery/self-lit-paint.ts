// The paint of crates and their debris. Each tone keeps some light of its own, so it is as bright in a cavern as in the sun.
import { MeshStandardMaterial, type MeshStandardMaterialParameters } from 'three';
import { patchInWorld } from '../../kit3d/shading/world-patch';

export function selfLitPaint(parameters: MeshStandardMaterialParameters = {}): MeshStandardMaterial {
  return patchInWorld(new MeshStandardMaterial({ roughness: 0.75, ...parameters }), {
    key: 'self-lit',
    after: { emissivemap_fragment: 'totalEmissiveRadiance += 0.35 * diffuseColor.rgb;' },
  });
}
