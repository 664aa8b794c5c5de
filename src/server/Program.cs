Console.WriteLine("Orveline game server");
