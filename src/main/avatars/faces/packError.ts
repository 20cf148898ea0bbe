type Code = 'hash_mismatch' | 'too_big' | 'bad_image' | 'bad_archive' | 'bad_entry' | 'no_manifest';

/** Why a downloaded face was refused. */
export class AnimaPackError extends Error {
  constructor(readonly code: Code) {
    super(code);
  }
}
