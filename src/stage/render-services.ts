// `MV.render`: one record that the parts of the stage fill with their members as they are loaded.
import type { RenderServices } from '../base/needs/stage';
import { register } from '../game/core/registry';

export const renderServices: RenderServices = {};

register('render', renderServices);
