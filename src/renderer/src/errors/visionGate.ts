import type { Translate } from '../i18n/lang';

/** Returns why a companion's model can't see pictures. `model` is its name, if known. */
export function visionGateReason(
  translate: Translate,
  surface: 'draw' | 'backseat',
  model: string | null,
): string {
  if (surface === 'draw') {
    return model
      ? translate(
          'Draw! needs a model that can see images. Your current model ({model}) does not support vision.',
          { model },
        )
      : translate(
          'Draw! needs a model that can see images. Your current model does not support vision.',
        );
  }
  return model
    ? translate(
        'Screen sharing needs a model that can see images. Your current model ({model}) does not support vision.',
        { model },
      )
    : translate(
        'Screen sharing needs a model that can see images. Your current model does not support vision.',
      );
}
