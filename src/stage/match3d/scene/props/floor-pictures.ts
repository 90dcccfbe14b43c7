// Shapes on the floor that show several pictures, in one draw call.
import {
  BufferAttribute,
  type BufferGeometry,
  type Mesh,
  type MeshBasicMaterialParameters,
  type Texture,
} from 'three';
import { setFields } from '../../../../game/core/records';
import { mergeAll } from '../../../kit3d/geometry';
import { after, patchMaterial } from '../../../kit3d/shading/patch';
import { markMaterial, markMesh } from '../../scenery/sprites';

interface Picture {
  map: Texture;
  shape: BufferGeometry;
}

/**
 * Needs at least one picture, and adds an attribute to the shapes passed in. Each picture takes a
 * texture unit, of which WebGL 2 guarantees only 16 to a fragment shader.
 */
export function picturesOnFloor(pictures: readonly Picture[], look: MeshBasicMaterialParameters): Mesh {
  // Every vertex carries its picture's number, so the shapes can be merged and still be told
  // apart.
  const shapes = pictures.map(({ shape }, number) => {
    const numbers = new Float32Array(shape.getAttribute('position').count).fill(number);
    return shape.setAttribute('aPicture', new BufferAttribute(numbers, 1));
  });
  // The first picture is the ordinary `map`, which makes three.js supply `vMapUv` for the others
  // as well.
  const material = markMaterial({ ...look, map: pictures[0].map });
  const others = pictures.slice(1).map(({ map }, index) => ({ name: `uPicture${index + 1}`, map }));
  patchMaterial(material, `${pictures.length} pictures`, (shader) => {
    setFields(shader.uniforms, Object.fromEntries(others.map(({ name, map }) => [name, { value: map }])));
    // `flat` stops blending of the number across a triangle, and adding 0.5 rounds it safely to an
    // integer.
    shader.vertexShader = after(
      after(shader.vertexShader, 'common', 'attribute float aPicture;\nflat varying int vPicture;'),
      'begin_vertex',
      'vPicture = int(aPicture + 0.5);',
    );
    const samplers = others.map(({ name }) => `uniform sampler2D ${name};`).join('\n');
    // Number 0 matches no test and keeps the `map` sample. With three pictures, number 2 reads
    // `uPicture2`.
    const choice = others
      .map(({ name }, index) => `if (vPicture == ${index + 1}) picture = texture2D(${name}, vMapUv);`)
      .join('\n');
    shader.fragmentShader = after(
      shader.fragmentShader,
      'common',
      `flat varying int vPicture;\n${samplers}`,
    ).replace(
      '#include <map_fragment>',
      `vec4 picture = texture2D(map, vMapUv);\n${choice}\ndiffuseColor *= picture;`,
    );
  });
  return markMesh(mergeAll(shapes), material);
}
