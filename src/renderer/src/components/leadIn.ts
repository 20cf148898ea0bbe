const CONTROLS = 'label, button, input, select, textarea, [tabindex]';
const SILENT = 'h2, [aria-hidden="true"]';

/**
 * Returns a dialog's text between its heading and its first control. Keyboard users skip that text,
 * so it is read with the dialog's name.
 */
export function leadIn(dialog: Element): string {
  const end = dialog.querySelector(CONTROLS);
  const texts = document.createTreeWalker(dialog, NodeFilter.SHOW_TEXT);
  let words = '';
  let block: Element | null | undefined;
  for (let text = texts.nextNode(); text; text = texts.nextNode()) {
    if (end && !(text.compareDocumentPosition(end) & Node.DOCUMENT_POSITION_FOLLOWING)) break;
    if (text.parentElement?.closest(SILENT)) continue;
    const textBlock = text.parentElement?.closest('p, li, div, small');
    words += textBlock === block ? text.textContent : ` ${text.textContent}`;
    block = textBlock;
  }
  return words.trim();
}
