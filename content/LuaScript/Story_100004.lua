-- Ashen Orchard: each tower falls with its circle.
return require("Battle.lua").story { destroy = { "WestTower", "MiddleTower", "EastTower" } }
