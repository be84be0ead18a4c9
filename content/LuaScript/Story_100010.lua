-- Vitriol Falls: the Hydra calls a brood each minute, four in all.
return require("Battle.lua").story {
  destroy = { "Hydra" },
  rescue = 1,
  waves = { { "Brood" }, { "Brood" }, { "Brood" }, { "Brood" }, first = 60, every = 60 },
}
