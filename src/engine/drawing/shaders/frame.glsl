// What every shader knows of the frame: the camera, the light and the fog.
uniform vec4 viewProjection[4]; // rows, for dot()
uniform vec3 eye;
uniform vec3 towardsSun;
uniform vec3 sunColour;
uniform vec3 skyColour;
uniform vec3 groundColour;
uniform vec4 fogColour;
uniform vec4 fogShape; // density, exponent (0: linear), start, end
uniform float seconds; // since the start of the game
