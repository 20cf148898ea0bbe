-- Keep in sync with modinfo.lua. Raise both with each change of behaviour: on a Mac that protects
-- the game's folder, the app replaces only older versions.
return "0.4.6"
