export function installPackages(folder?: string, fail?: (why: string) => void): Promise<void>;
