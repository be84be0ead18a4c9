-- Saltmarsh Gate: three camps in a row, and nobody attacks first.
return require("Battle.lua").story {}
