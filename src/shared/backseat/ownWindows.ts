const OWN_WINDOW = /^Kez($| [-—|])/;

/** Whether a window's title belongs to this program. Such windows can't be shared. */
export const isOwnWindowTitle = (title: string): boolean => OWN_WINDOW.test(title);
