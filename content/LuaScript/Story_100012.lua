-- Athanor Keep: the Abbot appears when both seals are broken.
return require("Battle.lua").story {
  destroy = { "WestSeal", "EastSeal", "Abbot" },
  guard = { "Guild" },
  variables = { Seals = 0 },
}
