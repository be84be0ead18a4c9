-- Lantern Hill: the cage is hidden in the wood, and the beasts beside the way to it.
return require("Battle.lua").story { rescue = 1, awaits = { "FernAmbush", "CageAmbush" } }
