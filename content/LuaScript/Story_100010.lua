-- Vitriol Falls: the Hydra calls a brood each minute, and a minute after the fourth the battle is lost.
return require("Battle.lua").story {
  destroy = { "Hydra" },
  rescue = 1,
  waves = { { "Brood" }, { "Brood" }, { "Brood" }, { "Brood" }, first = 60, every = 60, after = 60 },
}
