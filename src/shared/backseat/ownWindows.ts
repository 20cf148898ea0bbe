const OWN_WINDOW = /^Kez($| [-—|])/;

/** Whether a window is one of this program's, by its title: nobody shares those. */
export const isOwnWindowTitle = (title: string): boolean => OWN_WINDOW.test(title);
