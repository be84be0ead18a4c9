-- Mercury Wharf: the apprentice walks to the portal by himself, and the dead wake for him alone.
return require("Battle.lua").story {
  escort = { needed = 1, tries = 3, event = "SetOut", goal = "Portal" },
  destroy = { "Tower" },
}
