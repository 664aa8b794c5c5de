-- What is seen and heard of each attack and skill, by its id: of the plain attacks by that of the job, of the others by
-- that of the hero. EffectDataConf and SkillDataConf are made from it.
--
-- cast   on the hero, as its movement begins
-- shot   flies from the hero to its target, from the moment at which the movement throws it; so many units a second. A skill
--        that hits several at once has none
-- hit    on everyone who is hurt or helped
-- flow   runs from the hero to everyone who is helped
-- hides  the hero can't be seen meanwhile
-- goes, throws  how the hero, or whom it hits, gets to where the server says: units a second ahead, and upwards
-- Each is a template of the folder "effect", with a sound of SoundConf.
local function play(effect, sound)
    return { effect = effect, sound = sound }
end

local function fly(effect, sound, speed)
    return { effect = effect, sound = sound, speed = speed }
end

local HEALTH, PROTECTION, COURAGE = play("flow_health"), play("flow_protection"), play("flow_courage")

local ARROW, BALL = 22, 14

local function arrow(magic, sound)
    return fly(magic and "arrow_" .. magic or "shot_arrow", sound or "arrow", ARROW)
end

local function ball(magic)
    return fly("ball_" .. magic, magic == "light" and "arcane" or magic, BALL)
end

return {
    [1] = { hit = play("hit_steel", "hit_1") },
    [2] = { shot = fly("ball_arcane", nil, BALL), hit = play("hit_arcane", "hit_2") },
    [3] = { shot = arrow(), hit = play("hit_arrow", "arrow_hit") },
    [4] = { hit = play("hit_steel", "hit_3") },
    [5] = { shot = fly("ball_light", nil, BALL), hit = play("hit_light", "hit_2") },
    [6] = { hit = play("hit_steel", "hit_1") },

    [10001] = { cast = play("cast_steel"), hit = play("shield_bash", "shield") },
    [10002] = { cast = play("cast_nature", "heal"), hit = play("greenwood_oath", "blade") },
    [10003] = { cast = play("cast_steel"), hit = play("landslide", "hit_heavy"), throws = { 0, 5 } },
    [10004] = { cast = play("cast_steel"), hit = play("tail_feint", "dodge") },
    [10005] = { cast = play("cast_ice"), hit = play("grave_chill", "ice") },
    [10006] = { cast = play("cast_steel"), hit = play("anvil_stamp", "hit_heavy"), throws = { 18, 0 } },

    [10007] = { cast = play("cast_fire"), hit = play("firecracker", "fire") },
    [10008] = { cast = play("cast_arcane", "arcane"), hit = play("moonfall", "arcane") },
    [10009] = { cast = play("cast_lightning"), hit = play("bog_lightning", "lightning") },
    [10010] = { cast = play("cast_fire"), shot = ball("fire"), hit = play("foxfire", "fire") },
    [10011] = { cast = play("cast_ice"), shot = ball("ice"), hit = play("hoarfrost", "ice") },
    [10012] = { cast = play("cast_lightning"), hit = play("thunder_forge", "lightning") },

    [10013] = { cast = play("cast_steel"), shot = arrow("steel"), hit = play("long_shot", "arrow_hit") },
    [10014] = { cast = play("cast_nature"), hit = play("hundred_feathers", "arrow_hit") },
    [10015] = { cast = play("cast_steel"), shot = arrow("steel"), hit = play("boar_spear", "hit_heavy") },
    [10016] = { cast = play("cast_steel"), shot = arrow(), hit = play("snap_trap", "shield") },
    [10017] = { cast = play("cast_shadow"), hit = play("bone_needles", "shadow") },
    [10018] = { cast = play("cast_fire"), shot = arrow("fire"), hit = play("spark_bolt", "fire") },

    [10019] = { cast = play("cast_steel", "blade"), hit = play("cutpurse", "coin"), hides = true },
    [10020] = { cast = play("cast_nature", "blade"), hit = play("thorn_dance", "hit_3") },
    [10021] = { cast = play("cast_steel"), hit = play("mud_in_the_eye", "place_bench") },
    [10022] = { cast = play("cast_steel", "blade"), hit = play("quick_paws", "hit_2") },
    [10023] = { cast = play("cast_shadow", "blade"), hit = play("last_waltz", "shadow") },
    [10024] = { cast = play("cast_fire"), hit = play("powder_keg", "fire") },

    [10025] = { cast = play("cast_light"), hit = play("sunbeam", "heal"), flow = HEALTH },
    [10026] = { cast = play("cast_nature", "heal"), hit = play("falling_leaves", "hit_1"), flow = HEALTH },
    [10027] = { cast = play("cast_steel"), hit = play("old_drum", "hit_heavy"), flow = COURAGE },
    [10028] = { cast = play("cast_light", "heal"), hit = play("thousand_lanterns", "fire"), flow = HEALTH },
    [10029] = { cast = play("cast_shadow"), hit = play("evening_bell", "tick_last") },
    [10030] = { cast = play("cast_light"), hit = play("good_scolding", "arcane"), flow = PROTECTION },

    [10031] = { cast = play("cast_steel"), hit = play("bear_hug", "hit_heavy") },
    [10032] = { cast = play("cast_nature", "blade"), hit = play("bramble_sweep", "hit_1") },
    [10033] = { cast = play("cast_steel"), hit = play("earthquake", "hit_heavy") },
    [10034] = { cast = play("cast_fire"), hit = play("red_whirl", "fire") },
    [10035] = { cast = play("cast_shadow", "blade"), hit = play("the_reaping", "shadow") },
    [10036] = { cast = play("cast_steel"), hit = play("barrel_roll", "hit_heavy"), goes = { 20, 0 } },
}
