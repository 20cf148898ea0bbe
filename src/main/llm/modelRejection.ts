const REJECTIONS: readonly RegExp[][] = [
  [/\b(invalid_model|model_not_found)\b/i],
  [/\b404\b|not_found_error/i, /\bmodels?\b/i],
  [/\bmodels?\b.{0,80}\b(does not exist|not found|is not supported|unsupported)\b/i],
  [/\b400\b/, /\bthinking\b/i],
];

/** Whether a provider refused the model or the extra fields that a request asked for. */
export const isModelRequestRejection = (message: string): boolean =>
  REJECTIONS.some((signs) => signs.every((sign) => sign.test(message)));
