-- Silver Arcade: five waves. The first is the camp at the temple; the third and the last come from two sides.
return require("Battle.lua").story {
  guard = { "WestGuild", "EastGuild" },
  waves = { {}, { "East" }, { "West", "North" }, { "North" }, { "West", "East" }, every = 35, firstMustFall = true },
}
