-- Copper Hollow: the tents refill until they fall.
return require("Battle.lua").story { destroy = { "WestTent", "EastTent" } }
