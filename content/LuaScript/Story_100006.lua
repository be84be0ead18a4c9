-- Silver Arcade: five waves, the third and the last from two sides.
return require("Battle.lua").story {
  waves = { { "West" }, { "East" }, { "West", "North" }, { "North" }, { "West", "East" }, first = 15, every = 35 },
}
