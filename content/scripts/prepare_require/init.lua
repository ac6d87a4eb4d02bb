-- Runs before all other scripts. What it defines is there for every one of them.
require "prepare_require.class"
