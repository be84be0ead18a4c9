-- Sunken Vault: the Colossus waits at the end of the nave. Half of the side rooms, by chance, hold guards and a chest.
return require("Battle.lua").story { destroy = { "Colossus" }, density = { SideRooms = 0.5 } }
