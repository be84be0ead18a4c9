-- Whisper Bazaar: three of five cages have to be opened in time.
return require("Battle.lua").story { rescue = 3, destroy = { "WestTower", "EastTower" } }
