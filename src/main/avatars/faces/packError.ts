type Code = 'hash_mismatch' | 'too_big' | 'bad_image' | 'bad_archive' | 'bad_entry' | 'no_manifest';

/** Why a face that was downloaded can't be kept. */
export class AnimaPackError extends Error {
  constructor(readonly code: Code) {
    super(code);
  }
}
