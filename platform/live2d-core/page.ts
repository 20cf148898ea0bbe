import { core } from './core';

Object.assign(window, { Live2DCubismCore: core });
