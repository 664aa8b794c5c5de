// Board, table and what lies on them. Wood grain and felt are drawn from the place in the mesh, whose unit
// is one cell of the board.
uniform sampler2D _MainTex;
uniform vec4 _MainColor = vec4(1, 1, 1, 1);

#pragma fragment
uniform sampler2D sunShadow;
uniform vec4 sunShadowView[4];
uniform sampler2D skyShadow; // the same from one of many directions, which together make the light of the sky
uniform vec4 skyShadowView[4];
uniform float shadowGrain; // width of one point of the shadow pictures, in the world
uniform vec4 lamp; // place, and 1 / range: 0 lights all alike

float random(vec2 place)
{
    place = fract(place * vec2(.1031, .1030));
    place += dot(place, place.yx + 33.33);
    return fract((place.x + place.y) * place.x);
}

float noise(vec2 place)
{
    vec2 cell = floor(place), inside = fract(place);
    inside = inside * inside * (3 - 2 * inside);
    return mix(
        mix(random(cell), random(cell + vec2(1, 0)), inside.x),
        mix(random(cell + vec2(0, 1)), random(cell + vec2(1, 1)), inside.x), inside.y);
}

// Light and dark rings that run along x, and fine pores.
float woodGrain(vec2 place)
{
    float bend = noise(place * vec2(.35, 1.4)) * 2.2 + noise(place * vec2(.8, 5)) * .5;
    float ring = fract(bend * 3 + place.y * 1.6);
    ring = smoothstep(0., .75, ring) * (1 - smoothstep(.82, 1., ring));
    float grain = ring * .6 + noise(place * vec2(2.5, 70)) * .4;
    return mix(.66, 1.12, grain);
}

// The alpha of the corners tells what they are made of. Each wood only moves and shades the one grain:
// software drawing goes both ways of every if.
float pattern(float gloss)
{
    vec2 place = modelPoint.xz;
    if (gloss < .18) return .80 + .35 * noise(place * 60) * noise(place * 23 + modelPoint.y * 40);
    if (gloss < .34 || gloss > .5) return 1.;

    float shade = 1;
    if (gloss < .38)
    {
        const float width = 1.7;
        float plank = floor(place.y / width);
        float gap = smoothstep(.965, .995, abs(fract(place.y / width) * 2 - 1));
        shade = (.82 + .36 * random(vec2(plank, 7))) * (1 - .65 * gap);
        place = vec2((place.x + random(vec2(plank, 3)) * 37) * .63, (place.y + plank * 7.3) * 1.15);
    }
    else if (gloss < .42)
    {
        place *= vec2(1.5, 1.95);
    }
    else
    {
        vec2 cell = floor(place + 32);
        float own = random(cell);
        shade = .88 + .24 * own;
        place = ((mod(cell.x + cell.y, 2) < 1 ? place : place.yx) + own * 31) * vec2(1.15, 1.38);
    }

    return woodGrain(place) * shade;
}

float shine(sampler2D shadow, vec4 view[4], vec3 normal)
{
    vec4 point = vec4(worldPoint + normal * shadowGrain * 1.5, 1);
    vec3 place = vec3(dot(view[0], point), dot(view[1], point), dot(view[2], point)) * .5 + .5;
    if (max(max(place.x, place.y), max(1 - place.x, 1 - place.y)) > 1) return 1.;
#ifdef LIVE_SCENERY
    vec2 grain = .5 / vec2(textureSize(shadow, 0));
    float lit = 0;
    for (int x = -1; x <= 1; x += 2)
        for (int y = -1; y <= 1; y += 2)
            lit += step(place.z, texture(shadow, place.xy + grain * vec2(x, y)).r + .0005);
    return lit / 4;
#else
    // One of many pictures, which together make the soft edge.
    return step(place.z, texture(shadow, place.xy).r + .0005);
#endif
}

vec4 fragment()
{
    vec3 normal = normalize(worldNormal);
    vec3 toEye = normalize(eye - worldPoint);
    float gloss = paint.a;
    float metal = step(.75, gloss);
    vec3 base = paint.rgb * paint.rgb * _MainColor.rgb * texture(_MainTex, texturePoint).rgb;
    if (gloss > .99) return vec4(toScreen(base * 2.5), 1); // flames
    base *= pattern(gloss);

    float sunlit = shine(sunShadow, sunShadowView, normal);
    float skylit = mix(.3, 1, shine(skyShadow, skyShadowView, normal));
    float spot = pow(max(dot(normal, normalize(towardsSun + toEye)), 0), 32);
    vec3 ambient = mix(groundColour, skyColour, normal.y * .5 + .5) * .72 * skylit;
    vec3 light = base * (ambient + sunColour * max(dot(normal, towardsSun), 0) * sunlit);
    light += mix(vec3(1), base, metal) * (spot * gloss * .5 * sunlit + metal * .35 * max(reflect(-toEye, normal).y, 0));

    vec2 fromLamp = (worldPoint.xz - lamp.xz) * lamp.w;
    light *= mix(.3, 1, exp(-dot(fromLamp, fromLamp) * 1.15));
    return vec4(toScreen(light), 1);
}
