-- Thornwood: six waves, at last down all three rides at once.
return require("Battle.lua").story {
  guard = { "WestGuild", "NorthGuild", "EastGuild" },
  waves = {
    { "North" }, { "West" }, { "East" }, { "West", "North" }, { "West", "East" }, { "West", "North", "East" },
    first = 25, every = 45,
  },
}
