-- The fetters of the technology mode: the same.
return require "common.GroupBuffConf"
