/*
 * Reads labels, roles and family ties from accessibility nodes and puts them into everyday words.
 * The nodes are a flat list in which each one names its parent by index. childrenOf turns that
 * around once, and axLabel searches the resulting map for a label below an element. Texts pass
 * through clean, which folds whitespace, and through quote where they appear in quotation marks.
 */
import type { AxNode } from '../helper/protocol';

/** Elements that can be clicked, with their everyday names. */
export const ROLE_WORDS: Readonly<Record<string, string>> = {
  AXButton: 'button',
  AXLink: 'link',
  AXMenuItem: 'menu item',
  AXMenuBarItem: 'menu',
  AXMenuButton: 'menu button',
  AXCheckBox: 'checkbox',
  AXRadioButton: 'radio button',
  AXPopUpButton: 'pop-up menu',
  AXComboBox: 'combo box',
  AXTextField: 'text field',
  AXTextArea: 'text area',
  AXSearchField: 'search field',
  AXDisclosureTriangle: 'disclosure triangle',
  AXTab: 'tab',
  AXCell: 'cell',
  AXRow: 'row',
  AXSlider: 'slider',
  AXIncrementor: 'stepper',
};

const EDITABLE_ROLES = new Set(['AXComboBox', 'AXTextField', 'AXTextArea', 'AXSearchField']);
const TEXT_ROLES = new Set(['AXStaticText', 'AXHeading']);
const PASSWORD = 'AXSecureTextField';
/** How many levels below an element its label may be. */
const LABEL_DEPTH = 3;
const LABEL_MAX = 60;

export const clean = (text = ''): string => text.replace(/\s+/g, ' ').trim();

export function quote(text: string): string {
  // Replace quotes, so that the text can't end its own quotation.
  const line = clean(text).replaceAll('"', "'");
  // A text of 60 characters stays whole. One of 61 is cut to its first 57 and three dots, so the
  // result again has 60 between the quotes.
  return `"${line.length > LABEL_MAX ? `${line.slice(0, LABEL_MAX - 3)}...` : line}"`;
}

/** Returns the first text that isn't blank. */
export const firstOf = (...texts: (string | undefined)[]): string =>
  texts.map(clean).find(Boolean) ?? '';

export const isPassword = ({ subrole }: AxNode): boolean => subrole === PASSWORD;
export const isEditable = (node: AxNode): boolean =>
  EDITABLE_ROLES.has(node.role ?? '') || isPassword(node);
export const isText = ({ role = '' }: AxNode): boolean => TEXT_ROLES.has(role);

/** Returns the indexes of each node's children. */
export function childrenOf(nodes: readonly AxNode[]): ReadonlyMap<number, readonly number[]> {
  const children = new Map<number, number[]>();
  for (const [i, { parent }] of nodes.entries()) {
    // A negative parent marks a root, which is nobody's child.
    if (parent < 0) continue;
    const siblings = children.get(parent);
    if (siblings) siblings.push(i);
    else children.set(parent, [i]);
  }
  return children;
}

/** Returns an element's own label, or the first text inside of it. */
export function axLabel(
  nodes: readonly AxNode[],
  index: number,
  children: ReadonlyMap<number, readonly number[]>,
): string {
  const node = nodes[index];
  if (!node) return '';
  // The value of an editable field is its content, not its name, so it can't serve as a label.
  const own = firstOf(node.title, node.description, isEditable(node) ? '' : node.value);
  if (own) return own;
  let level: readonly number[] = [index];
  for (let depth = 0; depth < LABEL_DEPTH; depth++) {
    // Goes down one whole level at a time, so a text among the children wins over one among the
    // grandchildren. Once a level is empty, the remaining rounds find nothing.
    level = level.flatMap((i) => children.get(i) ?? []);
    for (const i of level) {
      const inner = nodes[i];
      if (!inner || !(isText(inner) || inner.role === 'AXImage')) continue;
      const words = firstOf(inner.title, inner.value, inner.description);
      if (words) return words;
    }
  }
  return '';
}

/** Describes the element with the keyboard focus. */
export function describeFocused(node: AxNode | undefined): string {
  if (!node?.role) return 'nothing reported';
  // Returns before the label and value are read, so the content of a password field never gets
  // into the description.
  if (isPassword(node)) return 'a password field';
  // A role without an everyday name loses its prefix: "AXGroup" becomes "group".
  const word = ROLE_WORDS[node.role] ?? node.role.replace(/^AX/, '').toLowerCase();
  const label = firstOf(node.title, node.description, node.placeholder);
  const named = label ? `${word} ${quote(label)}` : word;
  if (!isEditable(node)) return named;
  const value = clean(node.value);
  return value ? `${named} containing ${quote(value)}` : `${named}, empty`;
}
