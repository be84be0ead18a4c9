-- The cage on Lantern Hill.
return require("Tutorial.lua").advice(100003, {
  "There is a cage on this hill, and somebody in it calls for salt.",
  "Break it open. And don't ask how he got in there.",
})
