/** The user agent for requests to Minecraft and mod services. */
export const USER_AGENT = 'Kez/0.1.0 (desktop app)';
