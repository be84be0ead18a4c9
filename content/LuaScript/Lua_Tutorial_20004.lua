-- Escort at Mercury Wharf.
return require("Tutorial.lua").advice(100005, {
  "An apprentice is about to set out for the portal, and he won't wait for you.",
  "Stay close to him. He has never met a fight he didn't walk into.",
})
