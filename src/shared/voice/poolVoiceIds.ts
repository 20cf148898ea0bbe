const ids = (list: string): ReadonlySet<string> => new Set(list.trim().split(/\s+/));

/** The voices that everybody can choose. */
export const POOL_VOICE_IDS = ids(`
  FNhoq0qHG3T8YOWzBtd6 WtA85syCrJwasGeHGH2p 54Cze5LrTSyLgbO6Fhlc BlgEcC0TfWpBak7FmvHW
  XdflFrQO8wbGpWMNZHFr n7Wi4g1bhpw4Bs8HK5ph Nggzl2QAXh3OijoXD116 3bMMFnv44fDwVPsFtKwZ
  tnVKC6NjwhdRxoQIfKue WMKg7TxPpPWCryaXE42r 4BAlflaQyhIcCfHiEI7x FCYF8vBfwu11whOhvb94
  sssn4wp3AspuK2kvy3Ym xNtG3W2oqJs0cJZuTyBc fgDJOgmENIR82PueQrVs EMYWJ6jws25NB7xJgDxG
  mrmaApeLxpgZi4RK7oGq 7NsaqHdLuKNFvEfjpUno vFLqXa8bgbofGarf6fZh SOYHLrjzK2X1ezoPC6cr
  wSqOdjeNqDrHcoK0zorF NXaTw4ifg0LAguvKuIwZ 5J8HNhWkTAhN2YWsd9Ta gUU37agQvEpxeWrZUIMk
  6IwYbsNENZgAB1dtBZDp loY1uopAz31XyhAEhNSa AFkIMdmeB0MMrr1tgGds wo6udizrrtpIxWGp2qJk
  atemG3csutMIyK7AbS5c N2lVS1w4EtoT3dr4eOWO ktrGUw7rURIQyMrQZqCu Xq2dbIWNPChFB77imiDe
  cymHWdiF8WjUCg6vvFxx jhBzyKbsdeM6F66SZCaK 2ajXGJNYBR0iNHpS4VZb agL69Vji082CshT65Tcy
  ljo9gAlSqKOvF6D8sOsX yjJ45q8TVCrtMhEKurxY aCF7fSyJwGn1etojgoux 0hh7H4ZVAtaGpm1VZyEN
  6sFKzaJr574YWVu4UuJF ouL9IsyrSnUkCmfnD02u MKlLqCItoCkvdhrxgtLv qXpMhyvQqiRxWQs4qSSB
  NoiYxL9g25M4orC8Q0ls M563YhMmA0S8vEYwkgYa JGzTGubAVbbgG0SsLIlg
`);

/** Voices that are no longer offered. Companions who have one keep it. */
export const LEGACY_VOICE_IDS = ids(`
  EXAVITQu4vr4xnSDxMaL FGY2WhTYpPnrIDTdsKH5 cgSgspJ2msm6clMCkdW9 tpS5zOAgWUiQMhzYbG2h
  m0MqfGOWTAfVVEaz4KxX MJqcNjMbvfGUxatGjPcI Y0G5nEDw2qHnUHGmtoM9 Xb7hH8MSUJpSbSDYk0k2
  XrExE9yKIg1WjnnlVkGX hpp4J3VqNfWAUOO0d1Us pFZP5JQG7iQjIQuC4Bku FF59babHL8N8gfTgtBMT
  DIS307HFaAvJZzq496qM vHMylH8q68M5Wk9WkVr1 u6a6bRv82Zfi9NzoIqvt xIzR6egd3S3LJZbVW0c1
  2qQJWjw5XdG80GreshqG wGcFBfKz5yUQqhqr0mVy IKne3meq5aSn9XLyUdCD TX3LPaxmHKxFdv7VOQHJ
  bIHbv24MWmeRgasZH58o CwhRBWXzGAHq8TQ4Fs17 JBFqnCBsd6RMkjVDRZzb cjVigY5qzO86Huf0OWal
  iP95p4xoKVk53GoZ742B nPczCjzI2devNBz1zQrb onwK4e9ZLuTAKqWW03F9 pNInz6obpgDQGcFmaJgB
  enzbGixeo55iqn1QxbbC pCL8Ua4MoAGISUaDmw69 pqHfZKP75CvOlQylNhV4 PerZoH0r6nxBZXCoIPpv
  UzI1NsMEV3ni5JRkRSls RcEmXcISaHUgHOU4uNTz YHcCpa6SBWnKDaCPZJQR 7squ7rvxEIZ2rYy7KYPP
  M5E055lOUxMi0kJpGyE9 507tTFX0IPtqFzGd1CAL bAq8AI9QURijOtmeFFqT SAz9YHcvj6GT2YYXdXww
  Z9VxF84ucVtzvKlmYFhh YKlogvnVogI4aFHoGIEw
`);

export const isPoolVoiceId = (id: unknown): id is string =>
  typeof id === 'string' && (POOL_VOICE_IDS.has(id) || LEGACY_VOICE_IDS.has(id));
